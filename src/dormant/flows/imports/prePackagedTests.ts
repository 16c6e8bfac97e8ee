// Imports pre-packaged tests with their sections, questions and choices.

import { META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../../base/codes/downloadStates'
import { ESSAY_TYPE } from '../../../base/codes/questionTypes'
import { FIXED_RETRIEVE_DATE } from '../../../base/codes/scheduleRules'
import { ONLINE_TEST_REVIEW } from '../../../base/codes/submissionStates'
import { listedTestColumns, notTaken } from '../../../base/packages/testColumns'
import type { Sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { attributeOf } from '../../../base/wire/xml'
import { busy } from '../../../frame/lifecycle/busy'
import { deleteFilesOf, writeRowsAndDeleteFiles } from '../../../webservice/replyFiles'
import { contentIfAny } from '../../../webservice/zip'
import { importRows } from '../../database/importRows'
import { questionReaders } from './importedQuestions'
import { requestTestMetadata } from './prePackagedRequests'

/** Imports the pre-packaged tests. Resolves after a failed request too; a failed write rejects. */
export const callingPreloadedPackageRequestTest = () =>
  busy(async () => {
    const reply = await requestTestMetadata({ classId: '1', planClassId: '0' })
    // A failed request gives no content. The write is then skipped and the call resolves.
    const content = await contentIfAny(reply, { keepFilesFor: 'Questions' })
    // The `finally` runs after a good write and after a failed one, and passes a rejection on to
    // the caller.
    if (content) await storePrePackagedTests(content).finally(() => deleteFilesOf(content))
  })

/**
 * All three lists are built before the write starts, so an error in a mapping leaves the tables
 * untouched. They go into one call, so a failed insert of a choice also leaves no tests, sections
 * or questions.
 */
export const storePrePackagedTests = (content: Element) =>
  writeRowsAndDeleteFiles([...TestReportResLoaded(content), ...TestSectionLoaded(content), ...hndlWSToGetSubTstQsFilexmlRes(content)])

/** A stored test gets the package's values and keeps its local state. */
const TestReportResLoaded = (content: Element) =>
  importRows(content, {
    element: 'resource',
    table: 'Tests_metadata',
    key: ['TestID', 'UserID', 'ScheduledUserId', 'ViewType'],
    shared: listedTestColumns,
    fixed: {
      ...notTaken,
      UserID: store.get('UserID'),
      TTDRetrieveDate: FIXED_RETRIEVE_DATE,
      Downloaded: META_DATA_PACKAGE_NOT_DOWNLOADED,
      ViewType: '',
    },
  })

/** The table's unique key replaces a stored section. */
const TestSectionLoaded = (content: Element) =>
  importRows(content, {
    element: 'Section',
    table: 'TestSection',
    columns: {
      SectionId: 'SectionId',
      AssetId: 'AssetId',
      SectionName: 'SectionName',
      SectionInstruction: 'SectionInstruction',
      NumberOfQuestions: 'NumberOfQuestions',
      SectionTime: 'SectionTime',
      SectionOrder: 'SectionOrder',
    },
  })

/**
 * Maps questions first and choices second, with one set of readers and the same fixed values, so
 * that both tables describe the same attempt.
 */
function hndlWSToGetSubTstQsFilexmlRes(content: Element): Sql[] {
  // The readers get the whole content, because a choice needs data from its question: a choice
  // with QuestionId 1 stores the AssetID 7 of that question as its assestId.
  const read = questionReaders(content)
  // Both values are also in the `replaces` lists, so a new import clears only earlier rows of this
  // kind. A stored question with ViewType 'Preview' and no mode stays.
  const fixed = { ViewType: 'Review', mode: ONLINE_TEST_REVIEW }
  const questions = importRows(content, {
    element: 'Question',
    table: 'Questions',
    replaces: ['AssetID', 'ScheduleID', 'ViewType', 'mode'],
    shared: read.question,
    columns: { QuestionText: read.wholeText, NoOfWordsAllowed: wordsAllowed },
    fixed,
  })
  // Without a question there is nothing that a choice could belong to, so a package that holds
  // only choices yields no statements.
  if (!questions.length) return []
  const choices = importRows(content, {
    element: 'QuestionChoices/QuestionChoice',
    table: 'QuestionChoices',
    replaces: ['assestId', 'ScheduleID', 'ViewType', 'mode'],
    shared: read.choice,
    columns: { answerOrder: 'answerOrder', correctChoiceIdent: 'correctChoiceIdent' },
    fixed,
  })
  return [...questions, ...choices]
}

/**
 * The type is compared as a number, since attributes are text. For the essay type, a limit of "50"
 * is stored as it is, while an empty limit becomes 0. Other types get 0 even when the attribute is
 * filled.
 */
const wordsAllowed = (question: Element) =>
  (Number(attributeOf(question, 'QuestionType')) === ESSAY_TYPE && attributeOf(question, 'NoOfWordsAllowed')) || 0
