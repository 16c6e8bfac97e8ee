/*
 * Turns a reply's XML into insert statements for three tables, without running them. Each package
 * gives one metadata row, each task in it one preview row, and each rejected version one history
 * row. Metadata and task rows carry the `CopyScope`, by which later deletions and mode changes
 * find them; history rows carry only the student in `SUID`.
 */
import { rowsInsertion } from '../../base/sql/insertion'
import type { Sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { StringToASCII } from '../../base/text/text'
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { convertToIST, formatWebServiceDate } from '../../base/time/dates'
import { attributeOf, elementsOf, markupAttributeOf, textOf } from '../../base/wire/xml'
import { attachmentsOf } from './attachments'
import { columnsFrom, sharedMetadataColumns } from './packageColumns'
import type { CopyScope } from './storedCopies'

/** Builds the inserts for the students' `assignmentMeta` elements of a reply, and for their rejected versions. */
export function assignmentInsertions(content: Element, packages: readonly Element[], scope: CopyScope): Sql[] {
  const folder = textOf(content, 'ExtractedDirectoryPath')
  // The inner `map` keeps `meta` in reach, because a task row takes its student and maximum marks
  // from the package, not from the task.
  const tasks = packages.flatMap(meta =>
    elementsOf(meta, 'assignment').map(task => ({ ...reviewTaskColumns(task, meta), ...scope, ExtractedPath: folder })),
  )
  const students = packages.map(meta => attributeOf(meta, 'scheduleuserid'))
  // The histories are looked up in the whole reply, not in a package. A student whose downloaded
  // copy is kept is absent from `packages`, and without this filter the history rows still stored
  // for that student would be joined by a second set.
  const histories = elementsOf(content, 'AssignmentRejecttionHistory').filter(history => students.includes(attributeOf(history, 'SUID')))
  const versions = histories.flatMap(history =>
    elementsOf(history, 'Version').map(version => ({ ...versionColumns(version, folder), SUID: attributeOf(history, 'SUID') })),
  )
  return [
    ...rowsInsertion(
      'AssignmentPreview_metadata',
      packages.map(meta => ({ ...metadataColumns(meta), ...scope, AssignmentId: scope.scheduleid })),
    ),
    ...rowsInsertion('AssignmentPreview', tasks),
    ...rowsInsertion('AssignmentHistory', versions),
  ]
}

/**
 * Dates are reformatted for SQLite here, whereas `labMetadataColumns` copies them as they arrive.
 */
const metadataColumns = (meta: Element) => ({
  ...sharedMetadataColumns(meta),
  ...columnsFrom(meta, { AssignmentTitle: 'assetname', planclasid: 'planclassid', maxMarks: 'marksallocated' }),
  UserId: store.get('UserID'),
  start_date: formatWebServiceDate(attributeOf(meta, 'startdate'), DATE_TIME_FRMT_SQLITE),
  end_date: formatWebServiceDate(attributeOf(meta, 'enddate'), DATE_TIME_FRMT_SQLITE),
  TRead: 0,
  SyncToCalendar: 0,
  Downloaded: 0,
  is_submitted: 0,
})

/** The columns that a task has in a review and in a preview. */
export const taskColumns = (task: Element) => ({
  ...columnsFrom(task, {
    Aid: 'assignmentid',
    name: 'title',
    Status: 'status',
    pathName: 'AssetNames',
    ParentID: 'parentid',
    Suid: 'suid',
    ctype: 'type',
    AssetSubTypeId: 'assetsubtypeid',
    AssetSubTypeName: 'assetsubtypename',
    AssetID: 'assetid',
  }),
  Rubrics: '',
  SubmittedStatus: '',
  UpdatedStatus: '',
  ResourceAssetID: '',
})

/**
 * `ScheduledUserId` must be filled, since item rows are deleted and change mode by it.
 */
const reviewTaskColumns = (task: Element, meta: Element) => ({
  ...taskColumns(task),
  ...columnsFrom(meta, { ScheduledUserId: 'scheduleuserid', MarksAllocated: 'marksallocated' }),
  ...columnsFrom(task, {
    StartDate: 'startdate',
    Enddate: 'enddate',
    Description: 'Description',
    Path: 'AssetPaths',
    UserPath: 'uploadedAssetPath',
    UserPathName: 'uploadedassetname',
    Schid: 'assignmentscheduleuserid',
  }),
  UserResponse: StringToASCII(markupAttributeOf(task, 'Answer')),
})

/**
 * Each location ends in "|": two files give `first|second|`. Reading that back with
 * `attachmentsOf` is harmless, as it skips the empty last entry. No names are passed, because just
 * the locations are stored.
 */
const versionColumns = (version: Element, folder: string) => ({
  ...columnsFrom(version, { versionNumber: 'versionno', teacherRemarks: 'teacherremarks', title: 'title', answer: 'answer' }),
  submittedDate: convertToIST(attributeOf(version, 'submittedDate')),
  uploadedAssetPath: attachmentsOf(attributeOf(version, 'uploadedAssetPath'), '', folder)
    .map(({ location }) => `${location}|`)
    .join(''),
})
