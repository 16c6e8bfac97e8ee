// Stores the tests, assignments, lab activities and resources that are scheduled for the user, and reconciles known schedules.
import { META_DATA_PACKAGE_DOWNLOADED, META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../../base/codes/downloadStates'
import { storedDate, testFlagAttributes } from '../../../base/packages/testColumns'
import { type Sql, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectElements } from '../../../base/wire/selectElements'
import { attributeOf } from '../../../base/wire/xml'
import { busy } from '../../../frame/lifecycle/busy'
import { writeRowsAndDeleteFiles } from '../../../webservice/replyFiles'
import { requiredAttribute } from '../../database/importRows'
import { ACTIVITY_COMPLETED, ACTIVITY_REJECTED, ACTIVITY_YET_TO_UPLOAD } from '../subjectContent/listedActivity'
import { readPackage } from './readPackage'
import { extendedDate, groups, labActivities, newAssignments, newResources, newTests, type StoredActivities } from './scheduledActivityRows'

/** The hooks of the page that starts the import. */
interface Host {
  /** Called first. */
  updateOverDueCountToSubjects(reply: Element): unknown
  /** Called at the end, and when the reply cannot be read. */
  loadActivityCounts(): unknown
  /** Takes the place of `loadActivityCounts` when a notification led here. */
  displayOverDueActivites(): unknown
}

/** Stores the reply in one transaction, and marks the lesson plan (0), term assessment (2), topic (3) or subject (4) as downloaded. */
export const GotMetaDataWebServiceRequest = (
  callWsbit: number,
  lessonPlanOrSubjectId: string,
  stored: StoredActivities,
  reply: Element,
  host: Host,
) =>
  busy(async () => {
    // A function, because it is needed both after a reading failure and at the end. The store is
    // read at the moment of the call, and its value is compared as text.
    const showActivities = () => (store.get('fromNotification') === '1' ? host.displayOverDueActivites() : host.loadActivityCounts())
    // Runs before the reply is read, so the host gets this call even if the reading then fails.
    await host.updateOverDueCountToSubjects(reply)
    // All statements are built before the first write. If that throws, readPackage calls
    // showActivities and rejects, so the lines below do not run and the hook is not called twice.
    const statements = await readPackage(() => activityStatements(reply, stored), showActivities)
    // The download mark is part of the same write as the rows, so a failed write cannot leave the
    // scope marked as downloaded.
    await writeRowsAndDeleteFiles([...statements, ...insertedSuccess(callWsbit, lessonPlanOrSubjectId)])
    await showActivities()
  })

/**
 * Known and new schedules are told apart by the same map, so one element is never both updated and
 * inserted. Lab activities stand outside this split and are only imported.
 */
function activityStatements(reply: Element, stored: StoredActivities): Sql[] {
  // Comes first, so a missing switch stops the import before any statement is built.
  checkTests(reply)
  // A rule may return no, one or several statements, and flatMap joins them in the order of the
  // reply.
  const reconcile = (group: keyof typeof groups, rule: Rule) =>
    selectElements(reply, groups[group]).flatMap(element => {
      const id = attributeOf(element, 'scheduleuserid')
      const localStatus = stored.existingScheduleUserIds.get(id)
      // An empty local status still means a known schedule. A test for a falsy value would lose
      // it, because the inserts skip it as well.
      return localStatus === undefined ? [] : rule(element, id, localStatus)
    })
  return [
    ...reconcile('tests', knownTest),
    ...newTests(reply, stored),
    ...reconcile('assignments', knownAssignment),
    ...newAssignments(reply, stored),
    ...(store.get('isLabactivityRequired') === 'true' ? labActivities(reply) : []),
    ...reconcile('resources', knownResource),
    ...newResources(reply, stored),
  ]
}

/** Throws if a test lacks a switch, even one that is skipped. The last test's ids stay in the store. */
function checkTests(reply: Element): void {
  // Setting `where` to undefined lifts the filter on planclasid, so tests that get no row are
  // checked too.
  for (const test of selectElements(reply, { ...groups.tests, where: undefined })) {
    store.set('assetid', attributeOf(test, 'assetid'))
    store.set('scheduledetailid', attributeOf(test, 'scheduledetailid'))
    for (const attribute of Object.values(testFlagAttributes)) requiredAttribute(test, attribute)
  }
}

/** Returns the statements that bring a stored schedule in line with the school's element. */
type Rule = (element: Element, scheduleUserId: string, localStatus: string) => Sql[]

const knownTest: Rule = (test, id, localStatus) => {
  const isCompleted = attributeOf(test, 'AssetStatus') === ACTIVITY_COMPLETED
  // Work that is finished here but not yet uploaded must not be overwritten, even if the school
  // reports it as completed.
  if (localStatus === ACTIVITY_YET_TO_UPLOAD) return []
  // Without a completion only a RevisionTest goes on: an Overdue StandardTest keeps its stored
  // marks.
  if (!isCompleted && attributeOf(test, 'AssetSubTypeName') !== 'RevisionTest') return []
  const update = sql`update Tests_metadata
    set ${outcomeOf(test)}, SubmittedDate = ${storedDate(test, 'SubmittedDate')}, noOfSubmitted = ${attributeOf(test, 'submittedSubmissions')}
    where ScheduledUserId = ${id}`
  const deleteAnswers = sql`delete from AssessmentTrack where ScheduleUserID = ${id}`
  // The answers go only when the completion is news to the device. If the test was completed here
  // already, its values are updated and the answers stay.
  return isCompleted && localStatus !== ACTIVITY_COMPLETED ? [update, deleteAnswers] : [update]
}

const knownAssignment: Rule = (assignment, id, localStatus) => {
  // `changes` follows a comma in the statement, so it must hold at least one assignment.
  const update = (changes: Sql) => sql`update Assignment_metadata
    set ${outcomeOf(assignment)}, extended_date = ${extendedDate(assignment)}, ${changes} where ScheduledUserId = ${id}`
  // Only the 'content' items are deleted; items with another viewtype, such as 'review', remain.
  const deleteItems = sql`delete from AssignmentPreview where viewtype = 'content' and parentsuid = ${id}`
  const status = attributeOf(assignment, 'AssetStatus')
  // Applies whatever the local status is. The assignment is again neither downloaded nor
  // submitted, and its content items are removed.
  if (status === ACTIVITY_REJECTED) return [update(sql`Downloaded = ${META_DATA_PACKAGE_NOT_DOWNLOADED}, is_submitted = 0`), deleteItems]
  // With any other status the stored row keeps all its values, its extended date included.
  if (status !== ACTIVITY_COMPLETED) return []
  const completion = update(sql`SubmittedDate = ${storedDate(assignment, 'SubmittedDate')}`)
  return localStatus === ACTIVITY_COMPLETED ? [completion] : [completion, deleteItems]
}

/**
 * Does not look at the local status. respath and Downloaded are left out, so the row keeps
 * pointing to the file that the device holds.
 */
const knownResource: Rule = (resource, id) => [
  sql`update LessonResources
    set MarkAsCompleteBit = ${attributeOf(resource, 'Status')}, SubmittedDate = ${storedDate(resource, 'SubmittedDate')},
      WorkBookType = ${attributeOf(resource, 'workBookType')}, AssetSubTypeCode = ${attributeOf(resource, 'assetSubTypeCode')},
      packageAssetId = ${attributeOf(resource, 'packageId')}, contentStructureAssestId = ${attributeOf(resource, 'cSAssetId')}
    where scheduleUserId = ${id}`,
]

/**
 * A fragment for a `set` list, without a comma at either end; the statements around it add their
 * own.
 */
const outcomeOf = (element: Element) =>
  sql`status = ${attributeOf(element, 'AssetStatus')}, obtainedmarks = ${attributeOf(element, 'obtainedmarks')}`

/** The row that each scope code marks. */
const scopes: Partial<Record<number, [table: Sql, idColumn: Sql]>> = {
  0: [sql`LessonPlanAsset`, sql`LessonPlanId`],
  2: [sql`TermAssessment`, sql`TermAssessmentId`],
  3: [sql`Topic`, sql`TopicID`],
  4: [sql`Subject`, sql`planclasid`],
}

/**
 * A code without an entry, such as 1, gives no statement, and the activities are still stored. The
 * one spelling UserId also fits tables that declare UserID, because SQL column names ignore case.
 */
function insertedSuccess(callWsbit: number, id: string): Sql[] {
  const scope = scopes[callWsbit]
  if (!scope) return []
  const [table, idColumn] = scope
  return [
    sql`update ${table} set Downloaded = ${META_DATA_PACKAGE_DOWNLOADED} where UserId = ${store.get('UserID')} and ${idColumn} = ${id}`,
  ]
}
