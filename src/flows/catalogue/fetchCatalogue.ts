import { store } from '../../base/store/store'
import { xml } from '../../base/wire/xml'
import { calcTimeTaken } from '../../plugin/timingLog'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, isRequestFailure, zippedReplyOptions } from '../../webservice/zip'
import { fetchSchedules, type Messages } from '../reports/fetchSchedules'
import { catalogueKinds, type SectionSubject, type WorkType } from './catalogueKinds'
import { parseAndInsertIntoDB } from './storeCatalogue'

/**
 * Fetches a subject's chapters and its assets of one kind, and then the schedules of that kind. The assets are stored last: a page that is
 * left meanwhile would otherwise leave a catalogue of which nothing seems assigned. Returns false after a failure. Without the
 * catalogue the tables stay as they were; the caller draws from them either way.
 */
export async function sendCompleteWSRequest(subject: SectionSubject, type: WorkType, messages?: Messages): Promise<boolean> {
  try {
    const start = Date.now()
    const reply = await sendWSForTopicAndCurric(subject, type)
    calcTimeTaken(`${type}Asset-wsresp`, start)
    const catalogue = await hndlWSResp(reply, { ...zippedReplyOptions, ...messages })
    const hasSchedules = await fetchSchedules(subject, { extent: 'all', kind: catalogueKinds[type].reportKind }, messages)
    await parseAndInsertIntoDB(catalogue, subject, type)
    return hasSchedules
  } catch (error) {
    if (isRequestFailure(error)) return false
    throw error
  }
}

const sendWSForTopicAndCurric = ({ classSectionId, subjectId }: SectionSubject, type: WorkType) =>
  sendGeneralWebServiceRequest(
    xml`<GetAssets><GetAsset Type="${type}" UserId="${store.get('UserID')}" ClassSectionId="${classSectionId}" SubjectId="${subjectId}"/></GetAssets>`,
  )
