/*
 * Asks the server for a teacher's assessments, or for the details of one of them, and turns the
 * reply into typed records. Queries are built from the ids in the store and in the choice.
 * requestLists then yields a lookup that finds a list of the reply by name, and each entry of such
 * a list is itself a function from field name to text. Fields that pack several items into one
 * text are split on the way into the records.
 */
import { store } from '../../../base/store/store'
import { xml } from '../../../base/wire/xml'
import { addMissingTestRows, type TestRow } from '../../../flows/assessments/listedTestRows'
import { type Entry, isSet, requestLists } from '../../../flows/assessments/requestLists'
import type { ListedTest } from '../../../flows/tests/chosenTest'
import { type AssessmentKind, type Choice, idsOf, PLACEMENT } from './assessmentChoice'

export interface Assessment extends ListedTest {
  assessmentId: string
  classId: string
  /** Marks and answer sheets can be entered. */
  canBeEvaluated: boolean
  isScheduled: boolean
}

export interface Listing {
  assessments: readonly Assessment[]
  /** The same for every placement test of the list. */
  placement: PlacementInformation
}

/**
 * The two numbers stay text, trimmed as they came, and are blank if the server sent none.
 */
export interface PlacementInformation {
  questionCount: string
  score: string
  schedules: readonly string[]
  publications: readonly string[]
  submissions: readonly string[]
}

export interface TermDetails {
  type: string
  syllabus: readonly string[]
  assessmentPeriod: string
  assignedPeriods: readonly string[]
  evaluation: readonly string[]
  assignedBy: readonly string[]
}

/**
 * Gives for each kind the name of its list in the reply and the subtype written to its test rows.
 * With satisfies, a kind that lacks an entry is a compile error.
 */
const listsByKind = {
  [PLACEMENT]: { list: 'PlacementTestForTeacher', subType: 'Placement Test' },
  'Formative Assessments': { list: 'formativeAssessmentList', subType: 'Formative Test' },
  'Summative Assessments': { list: 'summativeAssessmentList', subType: 'Summative Test' },
} satisfies Record<AssessmentKind, unknown>

/** Fetches the assessments of the chosen kind, and adds their missing test rows in the background. */
export async function GetPlacementTestForTeacher(choice: Choice): Promise<Listing> {
  const { yearId, classId, subjectId } = idsOf(choice)
  const teacher = xml`userId="${store.get('UserID')}" organizationId="${store.get('organizationId')}"`
  const query = xml`<GetPlacementTestListForTeacher ${teacher} yearId="${yearId}" classId="${classId}" subjectId="${subjectId}"/>`
  const list = await requestLists(
    'GetPlacementTestForTeacher',
    xml`<GetPlacementTestListForTeacher>${query}</GetPlacementTestListForTeacher>`,
  )
  // The query does not name the kind; the kind only decides which list of the reply is read.
  const entries = list(listsByKind[choice.kind].list)
  void addMissingTestRows(entries.map(entry => testRowOf(entry, choice.kind)))
  return { assessments: entries.map(assessmentOf), placement: placementInformationOf(list('AssessmentInfo')[0]) }
}

/**
 * Mind the names: the reply's isScheduled decides whether marking is offered, while
 * isAssessmentScheduled fills the isScheduled of this record. One can be set without the other.
 */
const assessmentOf = (entry: Entry): Assessment => ({
  assessmentId: entry('assessmentId'),
  assetId: entry('assetId'),
  name: entry('testName'),
  classId: entry('classId'),
  canBeEvaluated: isSet(entry('isScheduled')),
  isScheduled: isSet(entry('isAssessmentScheduled')),
})

/**
 * Only placement rows carry dates and a schedule id, and only the other kinds carry a duration.
 * The fields that do not apply are left out of the row.
 */
const testRowOf = (entry: Entry, kind: AssessmentKind): TestRow => ({
  TestID: entry('assetId'),
  TestName: entry('testName'),
  classid: entry('classId'),
  AssetSubTypeName: listsByKind[kind].subType,
  ...(kind === PLACEMENT
    ? { start_date: entry('startDate'), end_date: entry('endDate'), scheduledetailid: entry('scheduleDetailId') }
    : { Duration: entry('duration') }),
})

/**
 * If AssessmentInfo has no entry, the argument is undefined and the default answers each field
 * with an empty text. Both numbers are then blank and the three lists empty.
 */
const placementInformationOf = (entry: Entry = () => ''): PlacementInformation => ({
  questionCount: entry('noOfQuestions').trim(),
  score: entry('totalScore').trim(),
  schedules: itemsOf(entry('scheduleInfo')),
  publications: itemsOf(entry('schedulePublish')),
  submissions: itemsOf(entry('scheduleCompletion')),
})

/** Fetches the details of a formative or summative assessment; undefined if the server has none. */
export async function GetTermTestInfo({ assetId, assessmentId, classId }: Assessment): Promise<TermDetails | undefined> {
  const test = xml`userId="${store.get('UserID')}" assetId="${assetId}" assessmentId="${assessmentId}" planClassId="" classId="${classId}"`
  // The year is not part of an assessment, so it is read from the store. It must still be the year
  // for which the list was fetched, which holds as long as stored keys and rows change together.
  const school = xml`organizationId="${store.get('organizationId')}" yearId="${store.get('selectedAcademicYearId')}"`
  const list = await requestLists('GetTermTestInfo', xml`<GetTermTestInfo><GetTermTestInfo ${test} ${school}/></GetTermTestInfo>`)
  const [entry] = list('termTestInfo')
  return entry && termDetailsOf(entry)
}

/**
 * The syllabus is split at "$" because its titles can contain commas: "Acids, Bases and Salts"
 * stays one item, where the default separator would make two.
 */
const termDetailsOf = (entry: Entry): TermDetails => ({
  type: entry('termTestType'),
  syllabus: itemsOf(entry('syllabusCovered'), '$'),
  assessmentPeriod: entry('assessmentPeriod').trim(),
  assignedPeriods: itemsOf(entry('assignedPeriod')),
  evaluation: itemsOf(entry('evaluationStatus')),
  assignedBy: itemsOf(entry('assignedByDetails')),
})

/** Splits a list that travels as one text, and skips its empty items. */
const itemsOf = (text: string, separator = ',') =>
  text
    .split(separator)
    .map(item => item.trim())
    .filter(Boolean)
