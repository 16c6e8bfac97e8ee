/*
 * Builds the inserts for lab activities: one metadata row per package and one row per
 * `labactivity` element inside it. Rows of both tables carry the `CopyScope`, so that
 * `storedCopies` can find them by schedule and mode. Nothing is run here; the caller puts the
 * statements into its transaction after the deletions.
 */
import { rowsInsertion } from '../../base/sql/insertion'
import type { Sql } from '../../base/sql/sql'
import { elementsOf, textOf } from '../../base/wire/xml'
import { columnsFrom, sharedMetadataColumns } from './packageColumns'
import type { CopyScope } from './storedCopies'

/** Builds the inserts for the students' `labactivityMeta` elements of a reply. */
export function labInsertions(content: Element, packages: readonly Element[], scope: CopyScope): Sql[] {
  const ExtractedPath = textOf(content, 'ExtractedDirectoryPath')
  // Items can be flattened without their package, because each one names its student itself.
  const items = packages.flatMap(meta => elementsOf(meta, 'labactivity'))
  return [
    ...rowsInsertion(
      'Activities_metadata',
      packages.map(meta => ({ ...labMetadataColumns(meta), ...scope, ActivityId: scope.scheduleid })),
    ),
    ...rowsInsertion(
      'TemplateBasedActivity',
      items.map(item => ({ ...labItemColumns(item), ...scope, ExtractedPath })),
    ),
  ]
}

/**
 * The student comes with the shared columns. The flags are empty texts here, where assignments
 * store 0.
 */
export const labMetadataColumns = (meta: Element) => ({
  ...sharedMetadataColumns(meta),
  ...columnsFrom(meta, {
    ActivityTitle: 'assetname',
    ActivityDescription: 'assetdescription',
    start_date: 'startdate',
    end_date: 'enddate',
    planclasid: 'planclasid',
  }),
  UserId: '',
  TRead: '',
  SyncToCalendar: '',
  Downloaded: '',
  is_submitted: '',
})

/**
 * `ScheduleUserID` is the column by which `copyTables` finds a student's items, so an item without
 * that attribute would be missed when the copy is replaced.
 */
export const labItemColumns = (item: Element) => ({
  ...columnsFrom(item, {
    AssignmentID: 'assignmentid',
    Title: 'title',
    Description: 'description',
    AssetRef: 'assetref',
    ClassID: 'classid',
    ClassName: 'classname',
    SubjectID: 'subjectid',
    SubjectName: 'subjectname',
    ThemeID: 'themeid',
    ThemeName: 'themename',
    AssetTypeID: 'assettypeid',
    AssetTypeName: 'assettypename',
    StartDate: 'startdate',
    EndDate: 'enddate',
    StartTime: 'starttime',
    EndTime: 'endtime',
    ScheduleDetailID: 'scheduledetailid',
    ScheduleUserID: 'scheduleuserid',
    MarksAllocated: 'marksallocated',
    Modifieddate: 'modifieddate',
    ParentID: 'parentid',
    XMLPATH: 'xmlfilepath',
  }),
  Itemorder: 0,
  AssetSubTypeID: 0,
  AssetSubTypeName: '0',
  CreatedDate: '',
  SubmittedStatus: '',
  UpdatedStatus: '',
  UserResponse: '',
})
