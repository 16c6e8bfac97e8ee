// A save sends a whole form, and the school takes what the form lacks for none. So each row changes one value at the school after
// the device has read it, and another one here. The school must then hold exactly what it held before, and the teacher's change.
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../base/sql/sql'
import { ExecArrOfQrys } from '../database/access'
import { assignmentDownloadClick } from '../flows/evaluation/workDownload'
import { fetchSchedules } from '../flows/reports/fetchSchedules'
import { TestDownloadClicked } from '../flows/testReview/reviewDownload'
import { uploadStudents } from '../plugin/reviewUploader'
import { currentYearId } from './assigning'
import { changeAtSchool, heldAtSchool, setSchoolFaults, toasts } from './device'
import { serveDeviceFiles } from './marks'
import { chooseUnitTest } from './paperAssessment'
import { prepareReview } from './reviews'
import { alerts, chooseTab, field, open, pageReady, resetDevice, setKeys, tap } from './screen'
import { signInTeacher } from './teacher'

/**
 * One row of the table at the end. The test runs `read`, then `change`, takes a snapshot of the
 * school, runs `edit` and compares. Whatever `read` does at the school is therefore part of the
 * starting point and does not belong in `hers`.
 */
interface Case {
  /** The value that changes at the school, and the one that the teacher changes. */
  name: string
  /** Lets the device read what the school has. */
  read(): Promise<unknown>
  /** What a colleague then changes: one of `school/changes/`, with its details. */
  change: [name: string, details: Record<string, unknown>]
  /** What the teacher changes and saves, which ends when the school has answered. */
  edit(): Promise<unknown>
  /** Every value that the school holds differently after her save, by its path in `heldAtSchool`; null for one that is gone. */
  hers: Record<string, unknown>
}

const MATHEMATICS = { classSectionId: '17901', subjectId: '1701100' }
const SCIENCE = { classSectionId: '17901', subjectId: '1702100' }

// The rows share one school and one device, so each starts from a reset device and a fresh
// sign-in. The keys set here are defaults for mathematics; a row may overwrite them in its `read`.
beforeEach(async () => {
  await resetDevice()
  serveDeviceFiles()
  await signInTeacher()
  setKeys({ UserID: 501, ClassSectionId: MATHEMATICS.classSectionId, subjectId: MATHEMATICS.subjectId })
})

/**
 * Rows also save through here while the school is set offline, so the toast alone does not prove
 * that the school has the values. The comparison at the end does.
 */
const save = async () => {
  await tap('Save')
  await expect.poll(() => toasts().join()).toContain('successfully')
  await pageReady()
}

const typeMarks = (marks: string) => field('Enter Marks :').fill(marks)

async function typeRemarks(remarks: string): Promise<void> {
  await chooseTab('Remarks')
  await field('Student remarks').fill(remarks)
}

/**
 * What differs between the two kinds of work: the student's record, the key that selects the work,
 * and the page on which it is marked.
 */
const work = {
  assignment: { student: '820201', keys: { AssignmentId: 8202 }, markingPage: 'AssignmentEvaluation' },
  labActivity: { student: '840101', keys: { LabActivityId: 8401 }, markingPage: 'ReviewLabActivity' },
} as const

/**
 * Gives three rows for each kind. The very first one, marks and remarks of an assignment, is
 * reused by `otherMarksCases` and `askedAgain`, so it has to stay in front.
 */
const workCases = (['assignment', 'labActivity'] as const).flatMap((kind): Case[] => {
  const { student: scheduleUserId, keys, markingPage } = work[kind]
  // Sets known values before the device fetches them. With 16 and "Neat" on the device, a later
  // change to 3 or "Late" is sure to differ from what the device would send back.
  const read = async () => {
    await changeAtSchool('marks', { scheduleUserId, marks: 16, remarks: 'Neat' })
    setKeys({ ...keys, ScheduleUserId: scheduleUserId })
    await fetchSchedules(MATHEMATICS, { extent: 'all', kind })
    await open(markingPage)
  }
  return [
    {
      name: `marks and remarks of ${kind}`,
      read,
      change: ['marks', { scheduleUserId, marks: 3 }],
      // The school goes from 16 to 3 before this, while the device still knows 16. If the save
      // sent that old 16 along with "Good", `marks` would show up as a second difference and the
      // row would fail.
      edit: () => typeRemarks('Good').then(save),
      hers: { [`${scheduleUserId}.remarks`]: 'Good' },
    },
    {
      name: `remarks and marks of ${kind}`,
      read,
      change: ['marks', { scheduleUserId, remarks: "It's late" }],
      // The colleague's remark contains an apostrophe, so it must also come through this save
      // unaltered.
      edit: () => typeMarks('12').then(save),
      hers: { [`${scheduleUserId}.marks`]: 12 },
    },
    {
      name: `remarks, and marks of ${kind} that were typed without a network`,
      async read() {
        // Calls the `read` declared above the list, not this method: a method's name is not in
        // scope within its own body.
        await read()
        await setSchoolFaults([{ fault: 'offline' }])
        await typeMarks('12').then(save)
        // The network has to be back before the colleague's change and the upload follow.
        await setSchoolFaults([])
      },
      change: ['marks', { scheduleUserId, remarks: 'Late' }],
      // The teacher did her typing in `read`, so all that remains is to send what waits on the
      // device.
      edit: () => uploadStudents([scheduleUserId]),
      hers: { [`${scheduleUserId}.marks`]: 12 },
    },
  ]
})

/** The device has marks that no report has completed: those of an earlier version, or after a lost request. */
const otherMarksCases: Case[] = [
  {
    name: 'remarks, and marks that an earlier version has stored',
    async read() {
      await workCases[0]?.read()
      await setSchoolFaults([{ fault: 'offline' }])
      await typeMarks('12').then(save)
      await setSchoolFaults([])
      // Leaves the marks but clears the remarks and both waiting columns, in every row of the
      // table. The upload then has to deliver 12 without taking the empty remarks for the
      // teacher's own, or "Late" would be lost.
      await ExecArrOfQrys([sql`update AssignmentReportUserDetails set Remarks = '', MarksWaiting = null, RemarksWaiting = null`])
    },
    change: ['marks', { scheduleUserId: '820201', remarks: 'Late' }],
    edit: () => uploadStudents(['820201']),
    hers: { '820201.marks': 12 },
  },
  {
    name: 'remarks, and marks on a line that loses a request',
    // Fails the test at once if there is no first case, instead of going on with nothing read.
    read: () => workCases[0]?.read() ?? expect.unreachable(),
    change: ['marks', { scheduleUserId: '820201', remarks: 'Late' }],
    async edit() {
      // Loses only one request of this operation. The marks must be at the school by the end of
      // the save nevertheless.
      await setSchoolFaults([{ fault: 'offline', operation: 'AssignmentReports', once: true }])
      await typeMarks('12').then(save)
    },
    hers: { '820201.marks': 12 },
  },
]

const graded = { studentId: '1790107', scheduleUserId: '820207' }
const [UNDERSTANDING, METHOD] = ['741', '742']

/**
 * First puts the second rubric at level 7423, so that the colleague's later 7421 is a real change.
 * Keys and schedules come before the page opens, and `isDownloaded` decides whether the assignment
 * is downloaded as well.
 */
async function openRubrics({ isDownloaded = true } = {}): Promise<void> {
  await changeAtSchool('level', { scheduleUserId: graded.scheduleUserId, rubricId: METHOD, levelId: '7423' })
  setKeys({ AssignmentId: 8202, ScType: 'Assignment', ScheduleUserId: graded.scheduleUserId, StudentID: graded.studentId })
  await fetchSchedules(MATHEMATICS, { extent: 'all', kind: 'assignment' })
  if (isDownloaded) await assignmentDownloadClick('8202')
  await open('Rubrics')
}

const chooseLevel = () => page.getByRole('radiogroup', { name: 'Understanding' }).getByRole('radio', { name: 'Good' }).click().then(save)

/**
 * Goes offline only after the page is open, since reading needs the school, and comes back online
 * for the steps that follow.
 */
async function chooseLevelOffline(): Promise<void> {
  await openRubrics()
  await setSchoolFaults([{ fault: 'offline' }])
  await chooseLevel()
  await setSchoolFaults([])
}

/**
 * The device holds 7423 for the second rubric while the school has moved on to 7421. Choosing
 * "Good" may change the first rubric to 7412 and nothing else; an old 7423 sent along would appear
 * under `grades.742`.
 */
const levelCases = ([false, true] as const).map(
  (isDownloaded): Case => ({
    name: `two levels of ${isDownloaded ? 'downloaded' : 'other'} rubrics`,
    read: () => openRubrics({ isDownloaded }),
    change: ['level', { scheduleUserId: graded.scheduleUserId, rubricId: METHOD, levelId: '7421' }],
    edit: chooseLevel,
    hers: { [`${graded.scheduleUserId}.grades.${UNDERSTANDING}`]: '7412' },
  }),
)

const waitingLevelCases: Case[] = [
  {
    name: 'two levels, one of them chosen without a network',
    read: chooseLevelOffline,
    change: ['level', { scheduleUserId: graded.scheduleUserId, rubricId: METHOD, levelId: '7421' }],
    // The choice was made in `read`, before the colleague's change, so the older level reaches the
    // school after the newer one of the other rubric.
    edit: () => uploadStudents([graded.scheduleUserId]),
    hers: { [`${graded.scheduleUserId}.grades.${UNDERSTANDING}`]: '7412' },
  },
  {
    name: 'a level, after the rubric of another one was withdrawn',
    read: chooseLevelOffline,
    change: ['withdrawnRubric', { scheduleId: '8202', rubricId: METHOD }],
    // The snapshot is taken after the withdrawal, so what that removes is no difference. The
    // upload must still get the remaining level through.
    edit: () => uploadStudents([graded.scheduleUserId]),
    hers: { [`${graded.scheduleUserId}.grades.${UNDERSTANDING}`]: '7412' },
  },
]

/**
 * Two questions of the same test: the teacher marks the first while the colleague marks the last.
 */
const [FIRST_ANSWER, LAST_ANSWER] = ['170201701009', '170201701013']

/** Zoya's attempt at a test, which is on the device. */
async function openReview(): Promise<void> {
  await prepareReview()
  await TestDownloadClicked('8108')
  await open('Review')
}

/**
 * The marks field exists only on the Evaluate tab, so the tab has to be chosen first.
 */
async function markFirstAnswer(): Promise<void> {
  await chooseTab('Evaluate')
  await field('Marks obtained:').fill('2')
  await save()
}

const testCases: Case[] = [
  {
    name: "marks for two of a test's answers",
    read: openReview,
    change: ['questionMark', { scheduleUserId: '810807', questionId: LAST_ANSWER, marks: 1 }],
    edit: markFirstAnswer,
    hers: { [`810807.questionMarks.${FIRST_ANSWER}`]: 2 },
  },
  {
    name: "a test's remarks and marks",
    read: openReview,
    change: ['marks', { scheduleUserId: '810807', remarks: 'Late' }],
    edit: markFirstAnswer,
    hers: { [`810807.questionMarks.${FIRST_ANSWER}`]: 2 },
  },
  {
    name: "a test's marks and remarks",
    read: openReview,
    change: ['questionMark', { scheduleUserId: '810807', questionId: LAST_ANSWER, marks: 1 }],
    // Remarks and marks travel the other way round here: the colleague's mark for the last answer
    // must outlast a save in which the teacher typed only remarks.
    edit: () => typeRemarks('Good').then(save),
    hers: { '810807.remarks': 'Good' },
  },
]

const observed = '830101'
/**
 * Starts from a score of 6 and "Neat", set before the fetch so that the device holds both when the
 * colleague changes one of them.
 */
const openObservation = async () => {
  await changeAtSchool('marks', { scheduleUserId: observed, marks: 6, remarks: 'Neat' })
  await fetchSchedules(MATHEMATICS, { extent: 'all', kind: 'assignment' })
  setKeys({ OfflineActivityId: 8301, EvaluationType: 0 })
  await open('OfflineActivityEvaluation')
}

const observationCases: Case[] = [
  {
    name: 'score and remarks of an observation',
    read: openObservation,
    change: ['marks', { scheduleUserId: observed, marks: 3 }],
    edit: () => field('Remarks').fill('Good').then(save),
    hers: { [`${observed}.remarks`]: 'Good' },
  },
  {
    name: 'remarks and score of an observation',
    read: openObservation,
    change: ['marks', { scheduleUserId: observed, remarks: 'Late' }],
    edit: () => field('Score').fill('7.5').then(save),
    hers: { [`${observed}.marks`]: 7.5 },
  },
  {
    name: "one student's remarks of an observation, and those of another whose score of 0.00 the teacher leaves",
    // Moves on to another student, so the teacher's edit and the colleague's change concern
    // different records.
    read: () => openObservation().then(() => tap(/^kabir khan/)),
    change: ['marks', { scheduleUserId: observed, remarks: 'Late' }],
    // Two differences are expected: saving the remarks also stores the untouched 0.00 as a score
    // of 0. The first student's "Late" must not be among them.
    edit: () => field('Remarks').fill('Absent').then(save),
    hers: { '830105.remarks': 'Absent', '830105.marks': 0 },
  },
  {
    name: 'two levels of an observation, with their total',
    // Replaces the mathematics keys with those of science before fetching. The total of 8 and
    // level 4 are the old values against which the expected 9 and level 3 count as differences.
    async read() {
      await changeAtSchool('marks', { scheduleUserId: '830205', marks: 8, remarks: 'Neat' })
      await changeAtSchool('level', { scheduleUserId: '830205', rubricId: '711', levelId: '4' })
      setKeys({ subjectId: SCIENCE.subjectId, planclasid: 1702, OfflineActivityId: 8302, EvaluationType: 1 })
      await fetchSchedules(SCIENCE, { extent: 'all', kind: 'assignment' })
      await open('OfflineActivityEvaluation')
      await tap(/^kabir khan/)
    },
    change: ['level', { scheduleUserId: '830205', rubricId: '722', levelId: '2' }],
    // The teacher's level brings a new total with it, so both are hers. The colleague's level for
    // rubric 722 is missing from the list because it must stay as it is.
    edit: () =>
      page.getByRole('radiogroup', { name: 'Protective clothing' }).getByRole('radio', { name: 'Level 3 (B)' }).click().then(save),
    hers: { '830205.grades.711': '3', '830205.marks': 9 },
  },
]

const paperCases: Case[] = [
  {
    name: 'two totals of a test on paper, beside others that come from marks by question',
    async read() {
      await chooseUnitTest('Mathematics')
      await open('EvaluateStudents')
      await chooseTab('Studentwise')
    },
    change: ['marks', { scheduleUserId: '851108', marks: 3 }],
    // This page confirms with an alert instead of a toast, so the shared `save` cannot be used
    // here.
    async edit() {
      await field('Score of Zoya Ansari').fill('2.5')
      await tap('Save')
      await expect.poll(alerts).toEqual(['Studentwise marks updated successfully'])
    },
    hers: { '851107.marks': 2.5 },
  },
  {
    name: 'marks for two questions on paper',
    async read() {
      setKeys({ evaluateStudentID: 1790101, evaluateScheduleUserId: 851101 })
      await open('FASAQuestionWise')
    },
    change: ['questionMark', { scheduleUserId: '851101', questionId: '17018017002', marks: 1 }],
    // Half a mark for one question, while the other question keeps the colleague's 1.
    edit: () => field('Marks obtained:').fill('0.5').then(save),
    hers: { '851101.questionMarks.17018017001': 0.5 },
  },
]

const publishingCases: Case[] = [
  {
    name: "the publishing dates of two sections, of which one lies before the end of that section's test",
    async read() {
      // A known date in January 2090 for the second section, so that the teacher's date in March
      // is a difference.
      await changeAtSchool('publishDate', { scheduleId: 8504, publishedOn: Date.UTC(2090, 0, 1) })
      setKeys({ organizationId: 7, selectedClassId: 17, selectedAcademicYearId: currentYearId() - 1, previousPageName: 'AssessmentsTests' })
      await open('PublishPT')
    },
    change: ['publishDate', { scheduleId: 8503, publishedOn: Date.UTC(2020, 0, 1) }],
    // Half past five on 5 March is expected as midnight UTC, which fits a local time of UTC+5:30.
    // Months in `Date.UTC` count from zero, so 2 means March.
    async edit() {
      await tap(/VII - B/)
      await field('Start Date').fill('2090-03-05')
      await field('Start Time').fill('05:30')
      await tap('Publish')
      await expect.poll(toasts).toEqual(['Report published successfully'])
    },
    hers: { '8504.publishedOn': Date.UTC(2090, 2, 5) },
  },
]

/** The first case once more, while the school's first answer to this operation fails: such a save never sends older values instead. */
const askedAgain = (operation: string, cases: Case[]): Case[] =>
  cases.slice(0, 1).map(({ name, edit, ...rest }) => ({
    ...rest,
    name: `after ${operation} has failed once, ${name}`,
    // The fault is set here rather than in `read`, so that reading and the colleague's change are
    // over before the one failing answer comes.
    edit: () => setSchoolFaults([{ fault: 'serverError', operation, once: true }]).then(edit),
  }))

const profileCases: Case[] = [
  {
    name: "a teacher's mobile number and address",
    read: () => open('Profile').then(() => tap('Edit')),
    change: ['teacher', { mobile: '9800000599' }],
    // Only the address is typed, while the form still shows the mobile number read earlier.
    // Sending that number back would undo the colleague's change and appear as a second
    // difference.
    async edit() {
      await field('Address').fill('4, Mysuru')
      await tap('Update')
      await expect.poll(toasts).toEqual(['Profile updated successfully'])
    },
    hers: { '501.address': '4, Mysuru' },
  },
]

/** Returns the values that differ, as they are afterwards. */
function differences(before: Record<string, unknown>, after: Record<string, unknown>): Record<string, unknown> {
  // Takes the paths of both sides, so that added and removed values count too. From {a: 1, b: 2}
  // to {a: 1, c: 3} this gives {b: null, c: 3}. The comparison is by identity, so the values have
  // to be plain ones and not objects.
  const paths = Object.keys({ ...before, ...after }).filter(path => before[path] !== after[path])
  return Object.fromEntries(paths.map(path => [path, after[path] ?? null]))
}

test.each([
  ...workCases,
  ...otherMarksCases,
  ...levelCases,
  ...waitingLevelCases,
  ...testCases,
  ...observationCases,
  ...paperCases,
  ...publishingCases,
  ...askedAgain('AssignmentReports', workCases),
  ...askedAgain('GetFASAForStudent', paperCases),
  ...askedAgain('AssignPTForClass', publishingCases),
  ...profileCases,
])('the school keeps both: $name', async ({ read, change, edit, hers }) => {
  await read()
  await changeAtSchool(...change)
  // Has to come after the colleague's change and before the teacher's save. Taken earlier, it
  // would count the colleague's value as hers; taken later, it would miss her own.
  const before = await heldAtSchool()
  await edit()
  // Fails in both directions: when the teacher's change has not arrived, and when anything beyond
  // it has changed at the school.
  expect(differences(before, await heldAtSchool())).toEqual(hers)
})
