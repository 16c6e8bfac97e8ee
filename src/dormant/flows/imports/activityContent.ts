// Downloads the content of a subject's scheduled lessons, tests, assignments and lab activities that is not on the device yet.

import { META_DATA_PACKAGE_DOWNLOADED, META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../../base/codes/downloadStates'
import type { ColumnName, TableName } from '../../../base/schema/schema'
import { name, type Sql, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { type ElementSelection, selectElements } from '../../../base/wire/selectElements'
import { attributeOf, type Xml, xml } from '../../../base/wire/xml'
import { busy } from '../../../frame/lifecycle/busy'
import { deleteFilesOf, writeRowsAndDeleteFiles } from '../../../webservice/replyFiles'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { contentIfAny } from '../../../webservice/zip'
import { contentGroups, contentStatements } from './activityContentRows'
import { readPackage } from './readPackage'
import { joinedIds, ofSubject } from './storedIds'

/** The ids of one kind that await their download, joined by commas. */
interface Awaited {
  assetIds: string
  scheduleUserIds: string
}

interface ContentKind {
  /** The metadata table, and its column for the asset id. */
  table: TableName
  idColumn: ColumnName
  /** The elements that a reply brings for this kind, and their attribute for the asset id. */
  items: ElementSelection
  idAttribute: string
  request(userId: string, awaited: Awaited): Xml
}

const idsOf = (userId: string, { assetIds, scheduleUserIds }: Awaited) =>
  xml`userid="${userId}" assetids="${assetIds}" scheduleuserids="${scheduleUserIds}"`

const kinds = {
  lessons: {
    table: 'Lesson_metadata',
    idColumn: 'LessonId',
    items: contentGroups.chapters,
    idAttribute: 'CourseID',
    request: (userId, awaited) => xml`<Packages><package ${idsOf(userId, awaited)}/></Packages>`,
  },
  tests: {
    table: 'Tests_metadata',
    idColumn: 'TestID',
    items: contentGroups.questions,
    idAttribute: 'AssetID',
    request: (userId, awaited) => xml`<Tests><test ${idsOf(userId, awaited)}/></Tests>`,
  },
  assignments: {
    table: 'Assignment_metadata',
    idColumn: 'AssignmentId',
    items: contentGroups.assignmentItems,
    idAttribute: 'assetid',
    request: (userId, { assetIds, scheduleUserIds }) =>
      xml`<Assignments><assignment userid="${userId}" scheduleuserid="${scheduleUserIds}" assetids="${assetIds}" topicids=""/></Assignments>`,
  },
  labActivities: {
    table: 'Activities_metadata',
    idColumn: 'ActivityId',
    items: contentGroups.labItems,
    idAttribute: 'assetref',
    request: (userId, awaited) => xml`<LabActivities><labactivity ${idsOf(userId, awaited)}/></LabActivities>`,
  },
} satisfies Record<string, ContentKind>

interface ContentRequest extends Awaited {
  kind: keyof typeof kinds
}

/** The progress bar and hooks of the page that starts the download. */
interface Host {
  objProgressBar: { updateProgressBar(percent: number): void }
  /** Called when a reply cannot be read. */
  displaySubjectPageContents(): unknown
  /** Takes the place of `displaySubjectPageContents` when a notification led here. */
  displayOverDueActivites(): unknown
}

const PROGRESS_STEP = 10

/** Returns the requests for a subject's missing content, in order; none if nothing is missing. Only that for tests is left out when empty. */
export async function getExistingNonDownloadedMetaDataIds(subjectId: string): Promise<ContentRequest[]> {
  const wanted: ContentRequest['kind'][] = ['lessons', 'tests', 'assignments']
  if (store.get('isLabactivityRequired') === 'true') wanted.push('labActivities')
  const requests = await Promise.all(wanted.map(kind => requestFor(kind, subjectId)))
  if (!requests.some(({ assetIds, scheduleUserIds }) => assetIds || scheduleUserIds)) return []
  return requests.filter(({ kind, scheduleUserIds }) => kind !== 'tests' || scheduleUserIds)
}

async function requestFor(kind: ContentRequest['kind'], subjectId: string): Promise<ContentRequest> {
  const { table, idColumn } = kinds[kind]
  const isMissing = sql`${ofSubject(subjectId)} and Downloaded = ${META_DATA_PACKAGE_NOT_DOWNLOADED}`
  const [assetIds = '', scheduleUserIds = ''] = await joinedIds(table, [idColumn, 'ScheduledUserId'], isMissing)
  return { kind, assetIds, scheduleUserIds }
}

/** Sends the requests one after the other. A failed request ends the download; a reply that cannot be read or stored rejects. */
export const CallContentWebServiceRequests = (contentWebServiceRequestArray: readonly ContentRequest[], host: Host) =>
  busy(async () => {
    for (const request of contentWebServiceRequestArray) {
      const reply = await sendGeneralWebServiceRequest(kinds[request.kind].request(store.get('UserID'), request))
      // The files stay while a row of any content table names them, not only a question.
      const content = await contentIfAny(reply, { keepFilesFor: 'Questions' })
      if (!content) return
      host.objProgressBar.updateProgressBar(PROGRESS_STEP)
      await GotContentWebServiceRequest(content, request, host)
    }
    if (contentWebServiceRequestArray.length) host.objProgressBar.updateProgressBar(PROGRESS_STEP)
  })

/** Stores a reply in one transaction with its download marks. Its files stay only if rows name them. */
export async function GotContentWebServiceRequest(content: Element, request: ContentRequest, host: Host): Promise<void> {
  const showContents = () => (store.get('fromNotification') === '1' ? host.displayOverDueActivites() : host.displaySubjectPageContents())
  try {
    const statements = await readPackage(() => contentStatements(content), showContents)
    await writeRowsAndDeleteFiles([...statements, downloadMarks(content, request)])
  } finally {
    await deleteFilesOf(content)
  }
}

/** Marks what was requested and has arrived. */
function downloadMarks(content: Element, { kind, assetIds, scheduleUserIds }: ContentRequest): Sql {
  const { table, idColumn, items, idAttribute } = kinds[kind]
  const brought = new Set(selectElements(content, items).map(item => attributeOf(item, idAttribute)))
  const arrived = assetIds.split(',').filter(id => brought.has(id))
  return sql`update ${name(table)} set Downloaded = ${META_DATA_PACKAGE_DOWNLOADED}
    where UserId = ${store.get('UserID')} and ${name(idColumn)} in (${arrived}) and ScheduledUserId in (${scheduleUserIds.split(',')})`
}
