import { store } from '../../../base/store/store'
import { parseStoredDate } from '../../../base/time/dates'
import { xml } from '../../../base/wire/xml'
import { addMissingTestRows, type TestRow } from '../../../flows/assessments/listedTestRows'
import { type Entry, requestLists } from '../../../flows/assessments/requestLists'
import type { ListedTest } from '../../../flows/tests/chosenTest'

export interface Quiz extends ListedTest {
  assessmentId: string
  subject: string
  questionCount: string
  reward: { type: string; amount: string }
  minutes: number | undefined
  period: { start: number; end: number } | undefined
  /** Empty when it is given to no class. */
  classes: string
  isAssigned: boolean
}

/** Fetches the teacher's quizzes, and adds their missing test rows in the background. */
export async function GetLBQAllAssessments(): Promise<Quiz[]> {
  const author = xml`organizationId="${store.get('organizationId')}" authorID="${store.get('UserID')}"`
  const request = xml`<GetAllLBQAssessments><GetAllLBQAssessment ${author} planClassId="0"/></GetAllLBQAssessments>`
  const entries = (await requestLists('GetLBQAllAssessments', request))('LBQAssessments')
  void addMissingTestRows(entries.map(testRowOf))
  return entries.map(quizOf)
}

function quizOf(entry: Entry): Quiz {
  const trimmed = (field: string) => entry(field).trim()
  const minutes = Number.parseInt(entry('duration'), 10)
  const [start, end] = ['startDate', 'endDate'].map(field => parseStoredDate(trimmed(field)))
  return {
    assessmentId: entry('assessmentID'),
    assetId: entry('assetId'),
    name: entry('assessmentName'),
    subject: trimmed('subjects') || 'English',
    questionCount: entry('noOfQustions'),
    reward: { type: entry('rewardType'), amount: entry('totalCoins') },
    minutes: Number.isNaN(minutes) ? undefined : minutes,
    period: start && end ? { start, end } : undefined,
    classes: trimmed('classSection'),
    isAssigned: trimmed('status').toLowerCase() !== 'false' || trimmed('startDate') !== '' || trimmed('classSection') !== '',
  }
}

const testRowOf = (entry: Entry): TestRow => ({
  TestID: entry('assetId'),
  TestName: entry('assessmentName'),
  SubjectId: entry('subjectId'),
  TopicId: entry('topiId'),
  planclasid: entry('planClassId'),
  classid: entry('classId'),
  Duration: entry('duration'),
  // Keeps the quiz out of the subject's list of tests, which would assign it as an ordinary test.
  CreatedBy: 'quiz',
})
