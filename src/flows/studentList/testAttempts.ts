// The stored attempts at a scheduled test, and the way from one of them to its review.
import { NOT_UPLOADED, TEST_NOT_SUBMITTED, TEST_STARTED_NOT_SUBMITTED } from '../../base/codes/submissionStates'
import { markedTotal, waitingAnswers } from '../../base/marks/answersTotal'
import { studentWaits } from '../../base/marks/waiting'
import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { selectRecords } from '../../database/access'
import { redirect } from '../../frame/navigation/navigation'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { isAttemptDownloaded } from '../testReview/reviewRows'
import { NO_VALUE } from './studentCells'

export type Attempt = Row<'TestReportUserDetails'> & {
  waits: 0 | 1
  doMarksWait: 0 | 1
  /** With the marks that wait, while `MarksSecured` is what the school has. */
  total: string | null
}

export interface ScheduledTest {
  endDate: string | null
  reviewLabel: 'Evaluate' | 'Review'
  /** As the key `AssetSubTypeName` spells it. */
  subType: string
  /** By student name. */
  attempts: Attempt[]
}

export const NO_ATTEMPTS = 'No test review details found'

export const subTypeKeyOf = (stored: string | null) => (stored === 'Pen and Paper' ? 'PenAndPaper' : (stored ?? ''))

/** Reads the test in `TestId`. Also writes its name and sub-type to their keys, because not every opener does. */
export async function loadScheduledTest(): Promise<ScheduledTest> {
  const ofTest = sql`TestId = ${store.get('TestId')}`
  // A colleague who used this device may have stored the same schedule.
  const ownFirst = sql`UserID = ${store.get('UserID')} desc`
  const numbered = sql`select *, row_number() over (partition by StudentID, ScheduleUserID order by ${ownFirst}) as copy
    from TestReportUserDetails where ${ofTest}`
  const id = sql`attempt.ScheduleUserID`
  const isFlagged = sql`UploadedStatus is ${NOT_UPLOADED}`
  const hasNewMarks = sql`exists (select 1 from ${waitingAnswers(id)})`
  const [[test], attempts] = await Promise.all([
    selectRecords<Row<'Test'>>(sql`select * from Test where ${ofTest} order by ${ownFirst}, ID limit 1`),
    selectRecords<Attempt>(sql`
      select *, ${studentWaits()} as waits, ${isFlagged} and (${hasNewMarks} or RemarksWaiting is not 1) as doMarksWait,
        iif(${isFlagged} and ${hasNewMarks}, ${markedTotal(id)}, MarksSecured) as total
      from (${numbered}) attempt where copy = 1 order by UserFullName collate nocase, ScheduleUserID`),
  ])
  const subType = subTypeKeyOf(test?.assetSubTypeName ?? null)
  store.set('AssetSubTypeName', subType)
  if (test) store.set('TestName', ASCIIToString(test.TestName))
  return { endDate: test?.EndDate ?? null, reviewLabel: test?.isEssayType === 'True' ? 'Evaluate' : 'Review', subType, attempts }
}

export const isSubmitted = ({ status }: Pick<Attempt, 'status'>) => status !== TEST_NOT_SUBMITTED && status !== TEST_STARTED_NOT_SUBMITTED

/** The attempt's total with two decimals, or "--" if it has none. */
export function securedMarks(attempt: Attempt): string {
  const marks = Number.parseFloat(attempt.total ?? '')
  return isSubmitted(attempt) && Number.isFinite(marks) ? marks.toFixed(2) : NO_VALUE
}

export function storeReviewKeys(attempt: Attempt): void {
  store.set('ScheduleUserId', attempt.ScheduleUserID ?? '')
  store.set('ScheduleId', attempt.ScheduleID ?? '')
  store.set('AssetIdForRev', attempt.AssetId ?? '')
  store.set('TopicIdForRev', attempt.TopicId ?? '')
  store.set('StudentIDForRev', attempt.StudentID ?? '')
  store.set('RemarksForRev', attempt.Remarks ?? '')
  store.set('StudFullNameForRev', attempt.UserFullName ?? '')
}

/** Opens the review of an attempt. It needs a network unless the attempt was downloaded. */
export async function sendToTestReview(attempt: Attempt, { isInClass = false } = {}): Promise<void> {
  storeReviewKeys(attempt)
  store.set('isReviewInClass', isInClass)
  if (!(await isAttemptDownloaded(attempt.ScheduleUserID))) await requireNetwork()
  await redirect('Review')
}
