// The two working tables of the preview. They hold the last package only.
import { FIXED_RETRIEVE_DATE } from '../../../base/codes/scheduleRules'
import { rowsInsertion } from '../../../base/sql/insertion'
import { sql } from '../../../base/sql/sql'
import { attributeOf, elementsOf, textOf } from '../../../base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../../database/access'
import { chapterColumns } from '../../../flows/lessons/packageChapter'

export interface PreviewedChapter {
  title: string
  /** A web address for the type `LINKED_RESOURCE`, otherwise a path on the device. */
  location: string
  type: string
  /** As received: it may have capitals and whitespace. */
  extension: string
}

/**
 * Run this before storing a package: storeLessonPackage only adds rows, and previewedChapters does
 * not ask which lesson a row belongs to.
 */
export const clearPreview = () => ExecArrOfQrys([sql`delete from Lesson_metadata`, sql`delete from Chapters`])

/** Stores the package in one transaction. Chapters without a lesson are ignored. */
export async function storeLessonPackage(content: Element): Promise<void> {
  const lessons = elementsOf(content, 'packageMeta').map(lessonRow)
  // Without a packageMeta element the chapters are not stored either, so the preview ends up with
  // an empty list instead of a failure.
  if (!lessons.length) return
  const folder = textOf(content, 'ExtractedDirectoryPath')
  // Only a Chapter inside a Chapters element counts. The zeros come after the spread and so win
  // over equally named columns from chapterColumns; previewedChapters selects by exactly these two
  // zeros.
  const chapters = elementsOf(content, 'Chapter')
    .filter(chapter => chapter.closest('Chapters'))
    .map(chapter => ({ ...chapterColumns(chapter, folder), CourseID: 0, ScheduleuserID: 0, ParentId: '' }))
  await ExecArrOfQrys([...rowsInsertion('Lesson_metadata', lessons), ...rowsInsertion('Chapters', chapters)])
}

/**
 * OrderNumber decides the order, and ID settles it between chapters with the same number.
 */
export const previewedChapters = () =>
  selectRecords<PreviewedChapter>(sql`
    select Title as title, Href as location, Type as type, extension from Chapters
    where ScheduleuserID = 0 and CourseID = 0 order by OrderNumber, ID`)

function lessonRow(lesson: Element) {
  const read = (name: string) => attributeOf(lesson, name)
  return {
    SubjectId: read('subjectid'),
    TopicId: read('topicid'),
    start_date: read('startdate'),
    end_date: read('enddate'),
    assettypeid: read('assettypeid'),
    assettypename: read('assettypename'),
    assetsubtypeid: read('assetsubtypeid'),
    AssetSubTypeName: read('AssetSubTypeName'),
    scheduledetailid: read('scheduledetailid'),
    assetpath: read('assetpath'),
    folderpath: read('folderpath'),
    planclasid: read('planclasid'),
    subthemeid: read('subthemeid'),
    classid: read('classid'),
    ...UNSCHEDULED_LESSON,
  }
}

/**
 * Constants for the columns that are not read from the package. Standing below lessonRow is fine,
 * because the value is read only when lessonRow is called, after the module has loaded.
 */
const UNSCHEDULED_LESSON = {
  ScheduledUserId: 0,
  TTDRetrieveDate: FIXED_RETRIEVE_DATE,
  LessonId: '',
  LessonTitle: '',
  LessonDescription: '',
  UserId: '',
  TRead: '',
  SyncToCalendar: '',
  Downloaded: '',
  is_submitted: '',
}
