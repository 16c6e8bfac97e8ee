// The mappings for the content of scheduled work. A second download replaces the rows of its lesson, test or activity.
import type { Sql } from '../../../base/sql/sql'
import { StringToASCII } from '../../../base/text/text'
import { attributeOf, textOf } from '../../../base/wire/xml'
import { taskColumns } from '../../../flows/evaluation/assignmentRows'
import { labItemColumns } from '../../../flows/evaluation/labRows'
import { chapterColumns } from '../../../flows/lessons/packageChapter'
import { importRows, requiredAttribute } from '../../database/importRows'
import { questionReaders } from './importedQuestions'

/**
 * Each entry is spread into one importRows call below, so a changed path or attribute name changes
 * what that call reads. The names must match the package's spelling, since XML is case-sensitive:
 * a question is known by Qid, but a choice refers to it as QuestionId.
 */
export const contentGroups = {
  chapters: { element: 'Chapters/Chapter', ifFirstHas: 'id' },
  questions: { element: 'Questions/Question', ifFirstHas: 'Qid' },
  choices: { element: 'QuestionChoices/QuestionChoice', ifFirstHas: 'QuestionId' },
  labItems: { element: 'LabActivities/labactivity', ifFirstHas: 'assignmentid' },
  assignmentItems: { element: 'Assignments/assignment', ifFirstHas: 'assignmentid' },
}

/** Reads all groups, whichever kind was requested. Throws if a required attribute is missing. */
export function contentStatements(content: Element): Sql[] {
  // The folder is read once and handed to the groups that store paths. Questions and choices do
  // without it, because questionReaders works out its own folder from the same content. Nothing is
  // written here; the caller has to run the returned statements.
  const folder = textOf(content, 'ExtractedDirectoryPath')
  return [...chapters(content, folder), ...questionsAndChoices(content), ...labItems(content, folder), ...assignmentItems(content, folder)]
}

/**
 * The replaced rows are those with the same course and the same scheduled id, so the course's
 * chapters under another schedule stay. In the column map the left side is the table's column and
 * the right side the attribute, hence the two spellings of ScheduleuserID.
 */
const chapters = (content: Element, folder: string) =>
  importRows(content, {
    ...contentGroups.chapters,
    table: 'Chapters',
    replaces: ['CourseID', 'ScheduleuserID'],
    // Wrapped in a function because the reader gets just the element, while the chapter's columns
    // also need the folder.
    shared: chapter => chapterColumns(chapter, folder),
    columns: { CourseID: 'CourseID', ScheduleuserID: 'scheduleuserid' },
    fixed: { ParentId: 0 },
  })

/** Previews and reviews share the tables; their rows have a view type. */
function questionsAndChoices(content: Element): Sql[] {
  // One call serves both groups, because the readers share an index from Qid to AssetID. A choice
  // with QuestionId "5" and no AssetID of its own takes the AssetID of the question with Qid "5",
  // or '' if there is none. That value lands in assestId, by which the stored choices are
  // replaced.
  const read = questionReaders(content)
  return [
    ...importRows(content, {
      ...contentGroups.questions,
      table: 'Questions',
      replaces: ['AssetID', 'ScheduleID', 'ViewType'],
      shared: read.question,
      columns: { QuestionText: read.textWithoutWordLimit, Hints: question => StringToASCII(requiredAttribute(question, 'Hints')) },
      fixed: { ViewType: null },
    }),
    ...importRows(content, {
      ...contentGroups.choices,
      table: 'QuestionChoices',
      replaces: ['assestId', 'ScheduleID', 'ViewType'],
      shared: read.choice,
      columns: { MaxChars: 'MaxChars' },
      fixed: { ViewType: null, Feedback: '' },
    }),
  ]
}

/**
 * The fixed viewtype is one of the columns in `replaces`, so rows of the same activity with
 * another view type are not replaced. AssetRef and ScheduleUserID are not mapped here and have to
 * come from labItemColumns.
 */
const labItems = (content: Element, folder: string) =>
  importRows(content, {
    ...contentGroups.labItems,
    table: 'TemplateBasedActivity',
    replaces: ['AssetRef', 'ScheduleUserID', 'viewtype'],
    shared: labItemColumns,
    columns: { Itemorder: 'order', AssetSubTypeID: 'assetsubtypeid', AssetSubTypeName: 'assetsubtypename' },
    fixed: { ActivityXML: '', ExtractedPath: folder, viewtype: 'content' },
  })

/**
 * Replaced by asset, parentsuid and view type. AssetID has to come from taskColumns; parentsuid is
 * mapped below and must stay mapped for the replacement to find its rows.
 */
const assignmentItems = (content: Element, folder: string) =>
  importRows(content, {
    ...contentGroups.assignmentItems,
    table: 'AssignmentPreview',
    replaces: ['AssetID', 'parentsuid', 'viewtype'],
    shared: taskColumns,
    columns: {
      StartDate: 'startdate',
      Enddate: 'enddate',
      Description: 'description',
      Path: 'resourcepaths',
      UserResponse: 'answer',
      // The user's own uploads get the folder in front, while the resource paths in Path are
      // stored as the package gives them.
      UserPath: item => uploadedPaths(item, folder),
      Schid: 'assignmentscheduleuserid',
      MarksAllocated: 'marksallocated',
      scheduleid: 'scheduleid',
      parentsuid: 'parentsuid',
    },
    fixed: { ExtractedPath: folder, viewtype: 'content' },
  })

/** Each path gets the folder in front and a "|" behind. A text without any "|" is no list and stays as it is. */
function uploadedPaths(item: Element, folder: string): string {
  // With the folder "/x/", "a.pdf||b.doc|" becomes "/x/a.pdf|/x/b.doc|", while "a.pdf" stays
  // "a.pdf".
  const text = attributeOf(item, 'Uploadresourcepaths')
  if (!text.includes('|')) return text
  // Dropping the empty parts matters: the "|" at the end of a list would otherwise yield an entry
  // that is just the folder. No slash is added between folder and path, so one of them has to
  // bring it.
  return text
    .split('|')
    .filter(Boolean)
    .map(path => `${folder}${path}|`)
    .join('')
}
