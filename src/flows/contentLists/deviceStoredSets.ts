import { STORE_CONTENT_SET_IN_NATIVE } from '../../base/codes/downloadStates'
import { WEB_SERVICE_LESSONPLAN_METHOD } from '../../base/codes/serverMethods'
import { store } from '../../base/store/store'
import { xml } from '../../base/wire/xml'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp } from '../../webservice/zip'
import { subjectAttributes } from './setRequest'

/** Fetches the subject's own or shared lesson plans. The device stores them. */
export async function sendSharedOrTeacherCreatedLessonPlansMetadataRequest(createdBy: string): Promise<void> {
  const requestKey = setKey(createdBy, '.json')
  const request = xml`<LessonPlanMetadatas><LessonPlanMetadata ${subjectAttributes()} createdBy="${createdBy}"/></LessonPlanMetadatas>`
  await hndlWSResp(await sendGeneralWebServiceRequest(request, { isZipRequired: 1, method: WEB_SERVICE_LESSONPLAN_METHOD }), { requestKey })
}

/** Fetches the own or shared tests of the picked concept, or of the whole subject. The device stores them. */
export async function sendSharedOrTeacherCreatedTestsMetadataRequest(createdBy: string): Promise<void> {
  const conceptId = store.get('ConceptDropDown')
  const requestKey = setKey(createdBy, '.xml', conceptId)
  const tests = xml`<TeacherCreatedTestMetadata ${subjectAttributes()} searchFor="${createdBy}" themeId="${conceptId}"/>`
  const request = xml`<TeacherCreatedTestMetadatas>${tests}</TeacherCreatedTestMetadatas>`
  await hndlWSResp(await sendGeneralWebServiceRequest(request, { isZipRequired: 1 }), { requestKey })
}

/** Tells the device which file of the zip holds the set, and which stored rows it replaces. */
const setKey = (createdBy: string, extension: '.json' | '.xml', conceptId = '') => [
  '',
  STORE_CONTENT_SET_IN_NATIVE,
  0,
  createdBy,
  extension,
  store.get('planClassId'),
  conceptId,
]
