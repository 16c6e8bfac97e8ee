import { UNPACK_AS_LESSON_PREVIEW } from '../../../base/codes/downloadStates'
import { store } from '../../../base/store/store'
import { xml } from '../../../base/wire/xml'
import { toastedFailure } from '../../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, previewPackageOptions, UNREADABLE_PACKAGE } from '../../../webservice/zip'

/** Fetches and unpacks the package of the chosen lesson, and returns its document. Rejects after showing a failure. */
export async function fetchLessonPackage(): Promise<Element> {
  const reply = await sendGeneralWebServiceRequest(previewRequest())
  try {
    return await hndlWSResp(reply, {
      ...previewPackageOptions,
      requestKey: ['lessonPreview', UNPACK_AS_LESSON_PREVIEW, store.get('AssetId')],
    })
  } catch (error) {
    throw error instanceof Error && error.message === UNREADABLE_PACKAGE ? error : toastedFailure('no data')
  }
}

/** The spaces before the ids are part of what the platform expects. */
const previewRequest = () =>
  xml`   <PreviewLessons>   <PreviewLesson userid=" ${store.get('UserID')}" ClassSectionId=" ${store.get('ClassSectionId')}" SubjectId=" ${store.get('subjectId')}" TopicId=" ${store.get('topicid')}" LessonId=" ${store.get('AssetId')}"></PreviewLesson>  </PreviewLessons>   `
