// The mappings for scheduled work that the device does not know yet.
import { DIGITAL_ASSETS } from '../../../base/codes/contentKinds'
import { META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../../base/codes/downloadStates'
import { storedDate, testSettingColumns } from '../../../base/packages/testColumns'
import type { Row } from '../../../base/schema/schema'
import { store } from '../../../base/store/store'
import { StringToASCII } from '../../../base/text/text'
import { attributeOf, textOf } from '../../../base/wire/xml'
import { sharedMetadataColumns } from '../../../flows/evaluation/packageColumns'
import { importRows, requiredAttribute, withDefault } from '../../database/importRows'

/** Where and how the device holds an asset's content. */
type StoredCopy = Pick<Row<'LessonResources'>, 'respath' | 'ExtractedDirPath' | 'Downloaded' | 'IsPreLoadedAsset' | 'IsEncrypted'>

/** What the device has already. The caller builds it from its rows. */
export interface StoredActivities {
  /** The local status of each stored schedule user. */
  existingScheduleUserIds: ReadonlyMap<string, string>
  /**
   * Keyed by assetid. For tests and assignments only the presence of an entry counts; for
   * resources the copy itself is stored.
   */
  existingActivityAssetIds: ReadonlyMap<string, StoredCopy>
  /**
   * Keyed by asset code. Only resources use it, and it is asked before the map of ids.
   */
  existingActivityAssetCodes: ReadonlyMap<string, StoredCopy>
}

/**
 * Elements with an empty planclasid are neither stored nor reconciled.
 */
const hasPlan = (element: Element) => attributeOf(element, 'planclasid') !== ''

/**
 * The result fits both selectElements and importRows, so the reconciling rules and the inserts
 * pick from the same elements.
 */
const group = (element: string) => ({ element, ifFirstHas: 'assetid', where: hasPlan })

/**
 * The keys are the group names that `reconcile` accepts. Lab activities are missing because they
 * have no rule.
 */
export const groups = {
  tests: group('Tests/test'),
  assignments: group('Assignments/assignment'),
  resources: group('LearningResources/LearningResource'),
}

/**
 * Repeats hasPlan because the importers spread a group and then replace its `where`; without it,
 * elements with an empty planclasid would be inserted. It asks for the key and not for the status,
 * so a schedule with an empty status is known.
 */
const isNew = (stored: StoredActivities) => (element: Element) =>
  hasPlan(element) && !stored.existingScheduleUserIds.has(attributeOf(element, 'scheduleuserid'))

/**
 * Gives 1 or 0 for the row. It looks at the asset id only, so a copy known just by its code does
 * not count.
 */
const hasContent = (stored: StoredActivities) => (element: Element) =>
  Number(stored.existingActivityAssetIds.has(attributeOf(element, 'assetid')))

/**
 * Makes a column reader for one attribute, for example from 3/5/2027 9:07:03 PM to 2027/03/05
 * 21:07:03.
 */
const date = (attribute: string) => (element: Element) => storedDate(element, attribute)

/**
 * A missing name throws while the statements are being built, so the whole import stops before it
 * writes. Ravi's is stored as Ravi&#39;s.
 */
const requiredName = (element: Element) => StringToASCII(requiredAttribute(element, 'assetname'))

/**
 * An empty date becomes null. The insert and the update of an assignment both use this, so they
 * agree on how "no extension" is stored.
 */
export const extendedDate = (assignment: Element) => storedDate(assignment, 'ExtendedEndDate') || null

/** Filled for every kind. */
const assetColumns = {
  SubjectId: 'planclasid',
  SubmittedDate: date('SubmittedDate'),
  TermAssessmentId: withDefault('termassessmentid', '0'),
  WeightedScore: withDefault('weightedscore', '0'),
  ThemeId: withDefault('themeid', 0),
  ConceptId: withDefault('conceptid', 0),
}

/** Filled for tests, assignments and lab activities. */
const workColumns = {
  ...assetColumns,
  planclasid: 'planclasid',
  start_date: date('startdate'),
  end_date: date('enddate'),
  LessonPlanId: 'LessonPlannId',
  status: 'AssetStatus',
  obtainedmarks: 'obtainedmarks',
  totmarks: 'totmarks',
  AssetCode: withDefault('assetcode', 0),
  IsEncrypted: withDefault('isencrypted', 0),
}

/**
 * Start values for tests, assignments and lab activities. Resources set their own fixed values.
 */
const unread = { TRead: 0, SyncToCalendar: 0, is_submitted: 0, IsScheduled: 1, IsDisplay: 1 }

// Stored rows change only by the reconciling rules, so tests, assignments and resources have a key but no updates.

export const newTests = (reply: Element, stored: StoredActivities) =>
  importRows(reply, {
    ...groups.tests,
    where: isNew(stored),
    table: 'Tests_metadata',
    key: ['TestID', 'ScheduledUserId', 'UserID'],
    updates: [],
    // Both helpers read the same element. If they name the same column, the value from
    // testSettingColumns wins, as it is spread last.
    shared: (test: Element) => ({ ...sharedMetadataColumns(test), ...testSettingColumns(test) }),
    columns: {
      ...workColumns,
      TestID: 'assetid',
      TestName: requiredName,
      TestDescription: 'assetdescription',
      noOfSubmission: 'noOfSubmission',
      noOfSubmitted: 'submittedSubmissions',
      Downloaded: hasContent(stored),
      IsPreLoadedAsset: hasContent(stored),
    },
    fixed: { ...unread, UserID: store.get('UserID'), SpentTime: '00:00:00', isInClassQz: 0, StudentTestAttempt: 0 },
  })

/**
 * Differs from tests in how known content counts: it sets IsPreLoadedAsset, while Downloaded
 * starts as not downloaded in any case. The title is taken from the attribute directly, so a
 * missing name does not stop the import here.
 */
export const newAssignments = (reply: Element, stored: StoredActivities) =>
  importRows(reply, {
    ...groups.assignments,
    where: isNew(stored),
    table: 'Assignment_metadata',
    key: ['AssignmentId', 'ScheduledUserId', 'UserId'],
    updates: [],
    shared: sharedMetadataColumns,
    columns: {
      ...workColumns,
      AssignmentId: 'assetid',
      AssignmentTitle: 'assetname',
      AssignmentDescription: 'assetdescription',
      extended_date: extendedDate,
      scheduleid: 'scheduleid',
      IsPreLoadedAsset: hasContent(stored),
    },
    fixed: { ...unread, UserId: store.get('UserID'), Downloaded: META_DATA_PACKAGE_NOT_DOWNLOADED },
  })

/** Lab activities have no reconciling rule: a stored one takes the reply's values. */
export const labActivities = (reply: Element) =>
  importRows(reply, {
    ...group('LabActivities/labactivity'),
    table: 'Activities_metadata',
    key: ['ActivityId', 'ScheduledUserId', 'UserId'],
    shared: sharedMetadataColumns,
    columns: { ...workColumns, ActivityId: 'assetid', ActivityTitle: 'assetname', ActivityDescription: 'assetdescription' },
    fixed: { ...unread, UserId: store.get('UserID'), Downloaded: META_DATA_PACKAGE_NOT_DOWNLOADED, IsPreLoadedAsset: 0 },
  })

/**
 * Adds a row for each new resource. Its five content columns come from one source, either a copy
 * on the device or the reply's path and folder, and the two are never mixed within a row.
 */
export function newResources(reply: Element, stored: StoredActivities) {
  // The folder belongs to the reply as a whole, so it is read once and used for each resource
  // without a copy.
  const folder = textOf(reply, 'ExtractedDirectoryPath')
  return importRows(reply, {
    ...groups.resources,
    where: isNew(stored),
    table: 'LessonResources',
    key: ['resid', 'scheduleUserId', 'UserId'],
    updates: [],
    // missingCopy runs only if neither map knows the asset.
    shared: resource => storedCopyOf(resource, stored) ?? missingCopy(resource, folder),
    columns: {
      ...assetColumns,
      LessonPlanAssetId: 'LessonPlannId',
      resid: 'ID',
      resname: requiredName,
      ScheduleDetailId: 'scheduledetailid',
      assetId: 'assetid',
      AssetCode: assetCodeOf,
      ResTypeId: 'ResTypeId',
      StageId: 'StageId',
      StageName: 'StageName',
      scheduleUserId: 'scheduleuserid',
      MarkAsCompleteBit: 'Status',
      TopicId: 'topicid',
      IsDisplay: withDefault('isdisplay', 0),
      AssetSubTypeId: 'assetsubtypeid',
      AssetTypeId: 'assettypeid',
      AssetSubTypeName: 'AssetSubTypeName',
      AssetTypeName: 'assettypename',
      startdate: date('startdate'),
      enddate: date('enddate'),
      starttime: 'starttime',
      endtime: 'endtime',
      totalMarks: 'totmarks',
      obtainedMarks: 'obtainedmarks',
      WorkBookType: 'workBookType',
      AssetSubTypeCode: 'assetSubTypeCode',
      packageAssetId: 'packageId',
      contentStructureAssestId: 'cSAssetId',
    },
    fixed: { UserId: store.get('UserID'), IsShared: '1', resType: DIGITAL_ASSETS, IsScheduled: 1 },
  })
}

/**
 * The fallback matters for the lookup too: a resource with id 6 and no code is stored with the
 * code 6, and is first searched under 6 in the map of codes.
 */
const assetCodeOf = (resource: Element) => attributeOf(resource, 'assetcode') || attributeOf(resource, 'assetid')

function storedCopyOf(resource: Element, stored: StoredActivities): StoredCopy | undefined {
  // The code goes before the id. A resource with id 5 and code R5 that is in both maps gets the
  // copy found under R5.
  const copy =
    stored.existingActivityAssetCodes.get(assetCodeOf(resource)) ?? stored.existingActivityAssetIds.get(attributeOf(resource, 'assetid'))
  if (!copy) return undefined
  // The caller may have passed whole rows.
  const { respath, ExtractedDirPath, Downloaded, IsPreLoadedAsset, IsEncrypted } = copy
  // The result is used as columns of the new row, so further fields of a whole row, such as its
  // own ids, must not come along.
  return { respath, ExtractedDirPath, Downloaded, IsPreLoadedAsset, IsEncrypted }
}

/**
 * Describes a resource that has to be downloaded first. Downloaded is turned into text, as
 * StoredCopy declares it.
 */
function missingCopy(resource: Element, folder: string): StoredCopy {
  const path = attributeOf(resource, 'assetpath')
  // With the folder /zip/, a.pdf becomes /zip/a.pdf, while an empty path and one that starts with
  // http stay as they are. The folder is joined without a separator, so it has to end with a
  // slash. An isencrypted that is empty or not a number becomes 0.
  return {
    respath: StringToASCII(!path || path.startsWith('http') ? path : folder + path),
    ExtractedDirPath: folder,
    Downloaded: String(META_DATA_PACKAGE_NOT_DOWNLOADED),
    IsPreLoadedAsset: 0,
    IsEncrypted: Number(attributeOf(resource, 'isencrypted')) || 0,
  }
}
