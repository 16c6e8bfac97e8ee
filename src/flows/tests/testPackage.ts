import type { TableWithReplyFiles } from '../../base/schema/replyFileColumns'
import { store } from '../../base/store/store'
import { xml } from '../../base/wire/xml'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, zippedReplyOptions } from '../../webservice/zip'

interface PackageRequest {
  testId: string
  // A live lesson says where the test is used; a preview does not.
  classSectionId?: string
  subjectId?: string
  topicId?: string
}

/**
 * Fetches and unpacks a test's package, and returns its document. The pictures and sounds stay as long as rows of
 * `keepFilesFor` name them. Throws a `RefusedReply` for a refusal; other failures have been shown.
 */
export async function fetchTestPackage(request: PackageRequest, keepFilesFor: TableWithReplyFiles): Promise<Element> {
  const reply = await sendGeneralWebServiceRequest(previewRequest(request))
  return hndlWSResp(reply, { ...zippedReplyOptions, keepFilesFor })
}

/** The spaces around the ids are part of what the platform expects. */
const previewRequest = ({ testId, classSectionId = '0', subjectId = '0', topicId }: PackageRequest) =>
  xml`<PreviewTests><PreviewTest userid=" ${store.get('UserID')} " ClassSectionId="${classSectionId}" SubjectId="${subjectId}" TopicId="${topicId === undefined ? '0' : ` ${topicId}`}" TestId=" ${testId}"/></PreviewTests>`
