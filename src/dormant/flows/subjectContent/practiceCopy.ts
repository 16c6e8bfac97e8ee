/*
 * Gives a practice test a new attempt on the device by copying its rows in three tables under
 * another schedule user id. It first reads the completed attempt, then decides whether the copy is
 * complete enough to count as downloaded, and writes everything in one batch. The returned state
 * tells the caller whether the opener still has to fetch the package.
 */
import { META_DATA_PACKAGE_DOWNLOADED, META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../../base/codes/downloadStates'
import type { AnyRow } from '../../../base/sql/databaseAnswer'
import { rowInsertion } from '../../../base/sql/insertion'
import { type SqlValue, sql } from '../../../base/sql/sql'
import { ExecArrOfQrys, selectRecords } from '../../../database/access'
import { ACTIVITY_IN_PROGRESS } from './listedActivity'

/**
 * The query for the test leaves these columns out, so the copy gets its fresh values from here and
 * not from the completed attempt.
 */
const newAttempt = { SpentTime: '00:00:00', status: ACTIVITY_IN_PROGRESS, StudentTestAttempt: 0 }

/**
 * Copies the test, questions and choices of a completed attempt to a new schedule user, in one transaction. Returns the
 * download state of the copy, or nothing when the completed attempt is not stored.
 */
export async function insertPracticeDetails(completedId: string, newId: number): Promise<number | undefined> {
  const [[test], questions, choices] = await Promise.all([testOf(completedId), questionsOf(completedId), choicesOf(completedId)])
  // Leaves before the batch, so nothing is written for an unknown attempt.
  if (!test) return undefined
  // A test without questions or without choices cannot be used as it is. With 10 questions and no
  // choices, the test and its questions are copied but the state says not downloaded.
  const isWhole = questions.length > 0 && choices.length > 0
  const Downloaded = isWhole ? META_DATA_PACKAGE_DOWNLOADED : META_DATA_PACKAGE_NOT_DOWNLOADED
  // The new id goes into ScheduledUserId for the test, but into ScheduleID for questions and
  // choices.
  await ExecArrOfQrys([
    rowInsertion('Tests_metadata', { ...test, ...newAttempt, ScheduledUserId: newId, Downloaded }),
    ...questions.map(question => rowInsertion('Questions', { ...question, ScheduleID: newId })),
    ...(isWhole ? choices : []).map(choice => rowInsertion('QuestionChoices', { ...withFormattedMarks(choice), ScheduleID: newId })),
  ])
  return Downloaded
}

/**
 * ScheduledUserId and Downloaded are left out as well, because the insertion sets both.
 */
const testOf = (scheduleUserId: string) =>
  selectRecords(sql`
    select TestID, TestName, TestDescription, UserID, SubjectId, TopicId, start_date, end_date, is_submitted, assettypeid, assettypename,
      assetsubtypeid, AssetSubTypeName, scheduledetailid, assetpath, folderpath, planclasid, subthemeid, classid, TRead, TTDRetrieveDate,
      SyncToCalendar, AnsAllQuests, DispScore, ShowReview, ShowReport, AllowSkipping, NoOfAttempts, EnforceTimingTestlevel, Duration,
      LessonPlanId, AllowHints, WeightedScore, AssetCode, ThemeId, ConceptId, IsEncrypted, IsPreLoadedAsset, isInClassQz, obtainedmarks,
      totmarks, SubmittedDate, TermAssessmentId, IsScheduled, IsDisplay, noOfSubmission, noOfSubmitted
    from Tests_metadata where ScheduledUserId = ${scheduleUserId}`)

/**
 * Reading by Id keeps the questions in their stored order when they are inserted again. Id itself
 * is not selected, so the copy does not reuse the old keys.
 */
const questionsOf = (scheduleUserId: string) =>
  selectRecords(sql`
    select QId, QuestionGUID, MaxChoiceAllowed, QuestionType, QuestionOrder, AssetID, AssessmentID, QuestionText, Hints, SectionId,
      ProcessingLevel
    from Questions where ScheduleID = ${scheduleUserId} order by Id`)

const choicesOf = (scheduleUserId: string) =>
  selectRecords(sql`
    select QuestionID, ChoiceText, ChoiceOrder, Marks, NegativeMarks, MaxChars, isCaseSensitive, Feedback, QuestionMarks, answerOrder,
      correctChoiceIdent, ResponseLidIdent, assestId
    from QuestionChoices where ScheduleID = ${scheduleUserId} order by Id`)

/**
 * Only the three mark columns change: 1 becomes '1.00' and '0.5' becomes '0.50'. Null and empty
 * text are tested before the conversion, since Number would turn both into 0 and the copy would
 * hold '0.00'.
 */
const withFormattedMarks = (choice: AnyRow): AnyRow => ({
  ...choice,
  Marks: twoDecimals(choice.Marks),
  NegativeMarks: twoDecimals(choice.NegativeMarks),
  QuestionMarks: twoDecimals(choice.QuestionMarks),
})

/** What is no number stays as it is, such as the marks per blank, "1//2". */
const twoDecimals = (marks: SqlValue = null) =>
  marks === null || marks === '' || Number.isNaN(Number(marks)) ? marks : Number(marks).toFixed(2)
