import { store } from '../../base/store/store'
import { xml } from '../../base/wire/xml'
import { calcTimeTaken } from '../../plugin/timingLog'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, isRequestFailure, zippedReplyOptions } from '../../webservice/zip'
import { fetchSchedules } from '../reports/fetchSchedules'
import { catalogueKinds, type SectionSubject, type WorkType } from './catalogueKinds'
import { parseAndInsertIntoDB } from './storeCatalogue'

/**
 * Fetches and stores a subject's chapters and its assets of one kind, and then the schedules of that kind. A failure leaves
 * the tables as they were and ends the fetch with false; the caller draws from them either way.
 */
export async function sendCompleteWSRequest(subject: SectionSubject, type: WorkType, exceptionMessage?: string): Promise<boolean> {
  try {
    const start = Date.now()
    const reply = await sendWSForTopicAndCurric(subject, type)
    calcTimeTaken(`${type}Asset-wsresp`, start)
    await parseAndInsertIntoDB(await hndlWSResp(reply, { ...zippedReplyOptions, exceptionMessage }), subject, type)
  } catch (error) {
    if (isRequestFailure(error)) return false
    throw error
  }
  return fetchSchedules(subject, { extent: 'all', kind: catalogueKinds[type].reportKind }, { exceptionMessage })
}

const sendWSForTopicAndCurric = ({ classSectionId, subjectId }: SectionSubject, type: WorkType) =>
  sendGeneralWebServiceRequest(
    xml`<GetAssets><GetAsset Type="${type}" UserId="${store.get('UserID')}" ClassSectionId="${classSectionId}" SubjectId="${subjectId}"/></GetAssets>`,
  )
