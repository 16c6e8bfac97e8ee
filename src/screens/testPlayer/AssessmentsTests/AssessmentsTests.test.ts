/*
 * Opens the assessments page on a prepared device, works it through its pickers and buttons, and
 * checks what it shows, stores, requests and opens. Each test starts from the same keys and
 * tables, with placement tests chosen; spreading FORMATIVE into the keys switches to formative
 * ones. Single replies can be replaced with answerWith to bring about failures and odd data.
 * Effects that arrive later, such as toasts and popups, are polled for.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { reachableAddress } from '../../../base/wire/serverAddress'
import { selectRecords } from '../../../database/access'
import { encryptSenData } from '../../../plugin/encryption'
import { fillTables, goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { cardButton, cardTitles, pick, pickedEntries, picker } from '../../../testing/listPages'
import { expectOpened, headings, open, requests, resetDevice, setKeys, spies, tap } from '../../../testing/screen'
import { answerWith } from '../../../testing/stubbedReplies'

const SERVER_ERROR = 'Server error, please try again later.'
const LIST = 'GetPlacementTestForTeacher'
const FORMATIVE = { selectedAssessmentText: 'Formative Assessments' }

/**
 * The section id is the class id followed by 901, so class 17 has section 17901. The subject
 * helper builds the same id, which ties its rows to the class.
 */
const section = (ClassId: string, ClassName: string) => ({ ClassId, ClassName, ClassSectionID: `${ClassId}901`, isUserTaged: 1 })
const subject = (ClassId: string, subjectid: string, subjectname: string, classType = 'Primary') => ({
  ClassId,
  ClassSectionID: `${ClassId}901`,
  subjectid,
  subjectname,
  classType,
  isUserTaged: 1,
})

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501, organizationId: 7, selectedAssessmentText: 'Placement test', selectedSubjectId: 0 })
  // Class 16 and subject 1700100 have isUserTaged 0 and must not be offered; the name "Lost" makes
  // them easy to spot. Class 31 is tagged, but its only subject has the type Pre-KG, and the first
  // test expects that class to be missing from the picker too.
  await fillTables({
    ClassSection: [
      { ...section('16', 'Lost'), isUserTaged: 0 },
      section('17', 'VII'),
      section('19', 'IX'),
      section('20', 'X'),
      section('31', 'Level 1'),
    ],
    Subject: [
      subject('16', '1601100', 'Science'),
      { ...subject('17', '1700100', 'Lost'), isUserTaged: 0 },
      subject('17', '1701100', 'Mathematics'),
      subject('17', '1702100', 'Science'),
      subject('19', '1902100', 'Science'),
      subject('20', '2001100', 'Science'),
      subject('31', '3101100', 'English', 'Pre-KG'),
    ],
  })
})

/**
 * Gives year, class, kind and subject in this order. Tests that do not fix the year drop it with
 * slice(1).
 */
const storedChoice = () =>
  ['selectedAcademicYearId', 'selectedClassId', 'selectedAssessmentText', 'selectedSubjectId'].map(key => localStorage.getItem(key))
const optionsOf = (name: string) => [...picker(name).element().querySelectorAll('option')].map(option => option.text)
/**
 * The selector returns matches in document order, so headings and items form one flat list that
 * can be compared with the popup from top to bottom.
 */
const popupLines = () => [...document.querySelectorAll('.popup :is(h2, h3, p, li)')].map(line => line.textContent)

// Year 1999, class 31 and subject 5 are all absent from the pickers. The class falls back to VII,
// id 17, and the subject to its first tagged one, 1701100. The stored keys must follow, since the
// actions of the rows read them.
test('a year, class or subject that is not offered takes the id of the one shown', async () => {
  await open('AssessmentsTests', { keys: { ...FORMATIVE, selectedAcademicYearId: 1999, selectedClassId: 31, selectedSubjectId: 5 } })
  const year = Number(localStorage.selectedAcademicYearId)
  expect(optionsOf('Class')).toEqual(['VII', 'IX', 'X'])
  expect(pickedEntries()).toEqual([`${year} - ${year + 1}`, 'VII', 'Formative Assessments', 'Mathematics'])
  expect(storedChoice().slice(1)).toEqual(['17', 'Formative Assessments', '1701100'])
  expect(cardTitles()).toEqual(['Mathematics: Unit Test 1', 'Mathematics: Unit Test 2'])
})

test('another year or kind keeps the subject; another class returns to placement tests', async () => {
  await open('AssessmentsTests', { keys: { ...FORMATIVE, selectedSubjectId: 1702100 } })
  await pick('Academic Year', optionsOf('Academic Year')[1] ?? '')
  expect(headings()).toContain('No assessments here')
  await pick('Assessment', 'Summative Assessments')
  expect(cardTitles()).toEqual(['Science: Half-yearly Examination'])
  await pick('Class', 'X')
  expect([pickedEntries().slice(1), cardTitles()]).toEqual([['X', 'Placement test'], []])
  // A new class is chosen together with the placement kind, and the subject key goes back to 0.
  expect(storedChoice().slice(1)).toEqual(['20', 'Placement test', '0'])
  // Opening the page and the three picks load four lists, but the years of the first load are
  // reused.
  expect(requests('GetAcademicYears')).toHaveLength(1)
})

// The fault is arranged only after a first list has loaded, so there is a state to keep. The three
// cases fail at different points: before the request, in the server's answer, and in reading it.
test.each([
  ['there is no network', goOffline, 'No network connection please try again later'],
  ['the server fails', () => setSchoolFaults([{ fault: 'serverError' }]), SERVER_ERROR],
  ['the JSON is unreadable', () => answerWith(LIST, 'Service unavailable'), SERVER_ERROR],
])('pickers, keys and rows stay together when %s', async (_, arrange, message) => {
  await open('AssessmentsTests', { keys: FORMATIVE })
  const state = () => [pickedEntries(), storedChoice(), cardTitles()]
  const before = state()
  await arrange()
  await pick('Class', 'IX')
  // The toast shows that the load has failed. Without this wait the comparison could pass simply
  // because nothing had happened yet.
  await expect.poll(toasts).toContain(message)
  expect(state()).toEqual(before)
})

// Without a selected year the choice is incomplete, so the page shows the empty notice and skips
// the list request.
test('without academic years the pickers are disabled and no list is requested', async () => {
  answerWith('GetAcademicYears', '{"Years": []}')
  await open('AssessmentsTests')
  await expect.element(picker('Class')).toBeDisabled()
  expect([headings(), requests(LIST)]).toEqual([['Assessments', 'No assessments here'], []])
})

// The reply "null" is readable JSON but holds no lists, and counts as a server error. Class VII is
// picked all the same, because the first choice is adopted before its list is requested. The kind
// picker is missing until a list has arrived, hence the single entry after the year.
test('a first list that fails can be asked for again', async () => {
  answerWith(LIST, 'null')
  await open('AssessmentsTests')
  expect([toasts(), pickedEntries().slice(1)]).toEqual([[SERVER_ERROR], ['VII']])
  await tap('Try again')
  await expect.poll(cardTitles).toEqual(['Class VII Placement Test'])
})

// The placement list is loaded twice, on opening and on returning to it, yet test 1780017 has one
// row. Duration and scheduledetailid are each null for the kind that does not fill them.
test('adds one test row for each listed assessment, without a view type', async () => {
  await open('AssessmentsTests')
  await pick('Assessment', 'Summative Assessments')
  await pick('Assessment', 'Placement test')
  expect(await selectRecords(sql`select TestID, AssetSubTypeName, Duration, scheduledetailid, ViewType from Tests_metadata`)).toEqual([
    { TestID: 1780017, AssetSubTypeName: 'Placement Test', Duration: null, scheduledetailid: 8501, ViewType: null },
    { TestID: 17018037, AssetSubTypeName: 'Summative Test', Duration: '90', scheduledetailid: null, ViewType: null },
  ])
})

// A section is stored beforehand so that the Evaluate and Upload cases can show that it is
// cleared. Each case also expects this page as previousPageName.
test.each([
  ['Placement', 'Preview', 'instruction', { testId: '1780017', AssetId: '1780017' }],
  ['Placement', 'Assign', 'AssignActivity', { testId: '1780017', assetid: '1780017', launchOrAssign: '2' }],
  ['Placement', 'Publish', 'PublishPT', { testId: '1780017', assetid: '1780017', inClassScType: 'Test' }],
  ['Placement', 'Report', 'intermediate_page', { FromPage: 'placementTestReportPage', currentPage: 'AssessmentsTests' }],
  ['Unit Test 1', 'Evaluate', 'EvaluateStudents', { testId: '1701801', selectedSectionId: '' }],
  ['Unit Test 1', 'Upload', 'FASAUploadStudentDetails', { testId: '1701801', selectedSectionId: '' }],
] as const)('%s: %s opens %s', async (title, action, target, keys) => {
  // Spreading false adds no keys, so the placement cases keep the kind set in beforeEach.
  await open('AssessmentsTests', { keys: { selectedSectionId: 179010, ...(title !== 'Placement' && FORMATIVE) } })
  await cardButton(title, action).click()
  await expectOpened(target)
  expect({ ...localStorage }).toMatchObject({ ...keys, previousPageName: 'AssessmentsTests' })
})

// Status and marking come from different fields of the reply, so the first test can be scheduled
// and still lack Evaluate. Report is present but disabled, as its card gives it nothing to run.
test("a colleague's schedule shows as scheduled, but offers no marking", async () => {
  await open('AssessmentsTests', { keys: { ...FORMATIVE, selectedClassId: 19 } })
  expect([...document.querySelectorAll('.status')].map(status => status.textContent)).toEqual(['Scheduled', 'Not scheduled'])
  expect(cardButton('Unit Test 1', 'Evaluate').query()).toBeNull()
  await expect.element(cardButton('Unit Test 1', 'Report')).toBeDisabled()
})

// 'A,,B,' must give A and B, and ' , ' nothing but the "No Data" line. The tag in '<b>C' has to
// appear as plain text. In the second case a blank text stands where the list should be, and every
// section falls back to "No Data".
test.each([
  [
    [{ noOfQuestions: '12', totalScore: '14.5', scheduleInfo: 'A,,B,', schedulePublish: ' , ', scheduleCompletion: '<b>C' }],
    ['12', '14.5', ['A', 'B'], ['No Data'], ['<b>C']],
  ],
  [' ', ['No Data', 'No Data', ['No Data'], ['No Data'], ['No Data']]],
] as const)('the placement information %j skips empty entries', async (AssessmentInfo, [count, score, schedule, publish, submission]) => {
  const reply = { PlacementTestForTeacher: [{ assetId: 1, testName: 'Entry' }], AssessmentInfo }
  // replace with a text pattern changes the first match only, which is enough because the data
  // holds at most one "<".
  answerWith(LIST, JSON.stringify(reply).replace('<', '&lt;'))
  await open('AssessmentsTests')
  await tap('Information')
  expect(popupLines()).toEqual([
    ...['Information', `No. of questions - ${count}`, `Score - ${score}`],
    ...['Schedule information', ...schedule, 'Reports Publish information', ...publish, 'Submission information', ...submission],
  ])
})

// A blank syllabus or assessment period is left out with its heading, as FA2 shows, whereas the
// other three sections keep their heading and read "No Data".
test('term details leave out blank sections, and list the syllabus by its own separator', async () => {
  await open('AssessmentsTests', { keys: { ...FORMATIVE, selectedSubjectId: 1702100 } })
  await cardButton('Unit Test 2', 'Information').click()
  await expect
    .poll(popupLines)
    .toEqual(['Term Details - FA2', 'Assigned period', 'No Data', 'Evaluation status', 'No Data', 'Assigned by', 'No Data'])
  await tap('Close')
  await pick('Assessment', 'Summative Assessments')
  await tap('Information')
  await expect
    .poll(() => popupLines().slice(0, 6))
    .toEqual(['Term Details - SA1', 'Syllabus', 'Nutrition in Plants', 'Heat', 'Acids, Bases and Salts', 'Assessment period'])
  await tap('Close')
  await pick('Academic Year', optionsOf('Academic Year')[1] ?? '')
  await tap('Information')
  // An assessment without details leads to a toast instead of an empty popup.
  await expect.poll(toasts).toEqual(['No data, please try again later.'])
})

/**
 * Stores the password in encrypted form, as the page expects to find it, and takes the public key
 * as a parameter so that a test can make the sign-on fail.
 */
async function print(password: string, reportsPublicKey: string): Promise<void> {
  const [Password = ''] = await encryptSenData([password])
  await open('AssessmentsTests', { keys: { ...FORMATIVE, loginName: 'teacher', Password }, settings: { reportsPublicKey } })
  await cardButton('Unit Test 2', 'Print').click()
}

// A window is opened for either password. Only the server's answer to the form tells them apart,
// so the test posts the recorded form itself and reads the reply.
test.each([
  ['teacher', 'Class VII-Mathematics'],
  ['an old password', 'The school does not know you'],
])('the question paper for the password "%s" reads "%s"', async (password, text) => {
  await print(password, (await (await fetch('/settings.json')).json()).reportsPublicKey)
  await expect.poll(() => spies.openWindow.mock.calls).toHaveLength(1)
  // The fallback covers a missing call for the type checker; its address would fail the next
  // check.
  const [{ address, form }] = spies.openWindow.mock.lastCall?.[0] ?? [{ address: '' }]
  expect(address).toBe('https://demo.school/BriselVelmonta/School/Home.aspx')
  const reply = await fetch(reachableAddress(address), { method: 'POST', body: new URLSearchParams(form) })
  expect(await reply.text()).toContain(text)
})

// The toast is awaited first because it marks the end of the attempt; only then does it mean
// something that no window was opened.
test('nothing is opened when the sign-on cannot be encrypted', async () => {
  await print('teacher', '')
  await expect.poll(toasts).toEqual(['Something went wrong please try later'])
  expect(spies.openWindow).not.toHaveBeenCalled()
})
