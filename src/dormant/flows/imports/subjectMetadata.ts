// Downloads the chapters and lesson plans of one subject.

import { META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../../base/codes/downloadStates'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { selectElements } from '../../../base/wire/selectElements'
import { attributeOf, textOf, xml } from '../../../base/wire/xml'
import { ExecArrOfQrys } from '../../../database/access'
import { busy } from '../../../frame/lifecycle/busy'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage } from '../../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { contentIfAny } from '../../../webservice/zip'
import { encoded, importRows, withDefault } from '../../database/importRows'
import { joinedIds, ofSubject } from './storedIds'
import { topicColumns } from './topicColumns'

/** A subject and its stored ids. Once a reply is stored, the sets hold only the ids that it no longer lists. */
interface StoredSubject {
  subjectId: string
  existingTopics: Set<string>
  existingLessons: Set<string>
}

/** The hooks of the page that starts the download. */
interface Host {
  /** Called instead of the request when there is no network. */
  syncDisplayer(): unknown
  updateOverDueCountToSubjects(reply: Element): unknown
  /** Called at the end, and after a failed request. */
  downloadedTopicContents(): unknown
}

export const callSubjectPageWebService = (subject: StoredSubject, host: Host) =>
  busy(async () => {
    if (await networkCheck()) return sendMetaDataWebServiceRequest(subject, host)
    CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
    await host.syncDisplayer()
  })

async function sendMetaDataWebServiceRequest(subject: StoredSubject, host: Host): Promise<void> {
  const asked = xml`<topicandlesson userid="${store.get('UserID')}" subjectid="${subject.subjectId}" topicids="" lessonPlanId=""/>`
  const content = await contentIfAny(
    await sendGeneralWebServiceRequest(xml`<topicsandlessons>${asked}</topicsandlessons>`, { isZipRequired: 0 }),
  )
  if (content) {
    await gotSubjectContentMetadata(content, subject)
    await host.updateOverDueCountToSubjects(content)
  }
  await host.downloadedTopicContents()
}

const TOPICS = { element: 'topics/topic', ifFirstHas: 'topicId' }
const LESSON_PLANS = { element: 'LessonPlans/LessonPlan' }

/** Stores the reply in one transaction. Chapters that it no longer lists are deleted, unless it lists none; lesson plans always stay. */
export async function gotSubjectContentMetadata(content: Element, { existingTopics, existingLessons }: StoredSubject): Promise<void> {
  const topicIds = selectElements(content, TOPICS).map(topic => attributeOf(topic, 'topicId'))
  const staleIds = topicIds.length ? [...existingTopics].filter(id => !topicIds.includes(id)) : []
  await ExecArrOfQrys([
    ...insertTopics(content),
    sql`delete from Topic where UserID = ${store.get('UserID')} and TopicID in (${staleIds})`,
    ...insertLessonPlans(content),
  ])
  for (const id of topicIds) existingTopics.delete(id)
  for (const plan of selectElements(content, LESSON_PLANS)) existingLessons.delete(attributeOf(plan, 'LessonPlannId'))
}

const DEFAULT_TOPIC_IMAGE = '../../layout/corporate/images/default_icon.png'

function insertTopics(content: Element) {
  const folder = textOf(content, 'ExtractedDirectoryPath')
  return importRows(content, {
    ...TOPICS,
    table: 'Topic',
    key: ['TopicID', 'subjectid', 'UserID'],
    columns: {
      ...topicColumns,
      Description: encoded('description'),
      TopicImage: topic => (attributeOf(topic, 'imagepath') ? folder + attributeOf(topic, 'imagepath') : DEFAULT_TOPIC_IMAGE),
    },
    fixed: { UserID: store.get('UserID'), Downloaded: META_DATA_PACKAGE_NOT_DOWNLOADED, IsPreLoaded: 0 },
    updates: ['TopicImage', 'TopicTitle', 'Description', 'orderId', 'orderString'],
  })
}

/** The subject is updated and not part of the key, because plans of the synchronisation are stored without it. */
const insertLessonPlans = (content: Element) =>
  importRows(content, {
    ...LESSON_PLANS,
    table: 'LessonPlanAsset',
    key: ['LessonPlanId', 'UserId'],
    columns: {
      LessonPlanId: 'LessonPlannId',
      LessonPlanname: 'LessonPlanname',
      subjectid: 'planclasid',
      planclasid: 'planclasid',
      TopicId: plan => attributeOf(plan, 'conceptId') || attributeOf(plan, 'topicId'),
      teacherName: 'teacherName',
      teacherid: 'teacherid',
      orderId: withDefault('orderId', 0),
    },
    fixed: { UserId: store.get('UserID'), Downloaded: META_DATA_PACKAGE_NOT_DOWNLOADED },
    updates: ['LessonPlanname', 'subjectid', 'planclasid', 'teacherName', 'teacherid', 'orderId', 'Downloaded'],
  })

/**
 * Returns a subject's stored ids, each kind joined by commas in a list of its own: topics; tests, lessons (always empty),
 * assignments and lab activities, each followed by their schedule users; the schedule users of displayed resources; lesson plans.
 */
export async function getExistingMetaDataIds(subjectId: string): Promise<[string][]> {
  const condition = ofSubject(subjectId)
  const kinds = await Promise.all([
    joinedIds('Topic', ['TopicID'], condition),
    joinedIds('Tests_metadata', ['TestID', 'ScheduledUserId'], condition),
    ['', ''],
    joinedIds('Assignment_metadata', ['AssignmentId', 'ScheduledUserId'], condition),
    joinedIds('Activities_metadata', ['ActivityId', 'ScheduledUserId'], condition),
    joinedIds('LessonResources', ['scheduleUserId'], sql`SubjectId = ${subjectId} and IsDisplay = 1`),
    joinedIds('LessonPlanAsset', ['LessonPlanId'], condition),
  ])
  return kinds.flat().map(ids => [ids])
}
