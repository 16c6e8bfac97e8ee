// What somebody else changed at the school after this device last read it stays, when the teacher changes another value here.
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { gradesRequest, readGrades } from '../base/marks/rubrics'
import { assignmentDownloadClick } from '../flows/evaluation/workDownload'
import { fetchSchedules } from '../flows/reports/fetchSchedules'
import { TestDownloadClicked } from '../flows/testReview/reviewDownload'
import { uploadStudents } from '../plugin/reviewUploader'
import { fetchEssays } from '../screens/testReview/EssayTypeEvaluation/EssayTypeEvaluation.data'
import { sendGeneralWebServiceRequest } from '../webservice/request'
import { hndlWSResp } from '../webservice/zip'
import { changeAtSchool, setSchoolFaults, toasts } from './device'
import { marksAtSchool, serveDeviceFiles } from './marks'
import { prepareReview, resultAtSchool } from './reviews'
import { chooseTab, field, open, pageReady, resetDevice, setKeys, tap } from './screen'
import { signInTeacher } from './teacher'

interface Case {
  /** The value that changes at the school, and the one that the teacher changes. */
  name: string
  /** Lets the device read what the school has. */
  read(): Promise<unknown>
  change: [name: string, details: Record<string, unknown>]
  edit(): Promise<unknown>
  atSchool(): Promise<unknown>
  /** Both changes. */
  kept: unknown
}

const MATHEMATICS = { classSectionId: '17901', subjectId: '1701100' }
const SCIENCE = { classSectionId: '17901', subjectId: '1702100' }

beforeEach(async () => {
  await resetDevice()
  serveDeviceFiles()
  await signInTeacher()
  setKeys({ UserID: 501, ClassSectionId: MATHEMATICS.classSectionId, subjectId: MATHEMATICS.subjectId })
})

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

const work = {
  assignment: { student: '820201', keys: { AssignmentId: 8202 }, markingPage: 'AssignmentEvaluation', report: 'AssignmentReport' },
  labActivity: { student: '840101', keys: { LabActivityId: 8401 }, markingPage: 'ReviewLabActivity', report: 'LabActivityReport' },
} as const

const workCases = (['assignment', 'labActivity'] as const).flatMap((kind): Case[] => {
  const { student: scheduleUserId, keys, markingPage, report } = work[kind]
  const read = async () => {
    await changeAtSchool('marks', { scheduleUserId, marks: 16, remarks: 'Neat' })
    setKeys({ ...keys, ScheduleUserId: scheduleUserId })
    await fetchSchedules(MATHEMATICS, { extent: 'all', kind })
    await open(markingPage)
  }
  const atSchool = () => marksAtSchool(scheduleUserId, report)
  return [
    {
      name: `marks and remarks of ${kind}`,
      read,
      change: ['marks', { scheduleUserId, marks: 3 }],
      edit: () => typeRemarks('Good').then(save),
      atSchool,
      kept: ['3.00', 'Good'],
    },
    {
      name: `remarks and marks of ${kind}`,
      read,
      change: ['marks', { scheduleUserId, remarks: "It's late" }],
      edit: () => typeMarks('12').then(save),
      atSchool,
      kept: ['12.00', "It's late"],
    },
    {
      name: `remarks, and marks of ${kind} that were typed without a network`,
      async read() {
        await read()
        await setSchoolFaults([{ fault: 'offline' }])
        await typeMarks('12').then(save)
        await setSchoolFaults([])
      },
      change: ['marks', { scheduleUserId, remarks: 'Late' }],
      edit: () => uploadStudents([scheduleUserId]),
      atSchool,
      kept: ['12.00', 'Late'],
    },
  ]
})

const graded = { studentId: '1790107', scheduleUserId: '820207' }
const [UNDERSTANDING, METHOD] = ['741', '742']

async function levelsAtSchool(): Promise<unknown> {
  const reply = await sendGeneralWebServiceRequest(gradesRequest({ userId: '501', ...MATHEMATICS }, graded))
  return Object.fromEntries(readGrades(await hndlWSResp(reply)).chosen)
}

const levelCases = ([false, true] as const).map(
  (isDownloaded): Case => ({
    name: `two levels of ${isDownloaded ? 'downloaded' : 'other'} rubrics`,
    async read() {
      await changeAtSchool('level', { scheduleUserId: graded.scheduleUserId, rubricId: METHOD, levelId: '7423' })
      setKeys({ AssignmentId: 8202, ScType: 'Assignment', ScheduleUserId: graded.scheduleUserId, StudentID: graded.studentId })
      await fetchSchedules(MATHEMATICS, { extent: 'all', kind: 'assignment' })
      if (isDownloaded) await assignmentDownloadClick('8202')
      await open('Rubrics')
    },
    change: ['level', { scheduleUserId: graded.scheduleUserId, rubricId: METHOD, levelId: '7421' }],
    edit: () => page.getByRole('radiogroup', { name: 'Understanding' }).getByRole('radio', { name: 'Good' }).click().then(save),
    atSchool: levelsAtSchool,
    kept: { [UNDERSTANDING]: '7412', [METHOD]: '7421' },
  }),
)

const LAST_ANSWER = '170201701013'

/** Zoya's attempt at a test, which is on the device. */
async function openReview(): Promise<void> {
  await prepareReview()
  await TestDownloadClicked('8108')
  await open('Review')
}

async function markFirstAnswer(): Promise<void> {
  await chooseTab('Evaluate')
  await field('Marks obtained:').fill('2')
  await save()
}

/** Returns the marks for the first and the last written answer, and the remarks. */
async function reviewAtSchool(): Promise<unknown> {
  setKeys({ StudentID: 1790107 })
  const marks = (await fetchEssays()).map(({ marksAtSchool }) => Number(marksAtSchool))
  return [marks[0], marks.at(-1), (await resultAtSchool('810807')).remarks]
}

const testCases: Case[] = [
  {
    name: "marks for two of a test's answers",
    read: openReview,
    change: ['questionMark', { scheduleUserId: '810807', questionId: LAST_ANSWER, marks: 1 }],
    edit: markFirstAnswer,
    atSchool: reviewAtSchool,
    kept: [2, 1, ''],
  },
  {
    name: "a test's remarks and marks",
    read: openReview,
    change: ['marks', { scheduleUserId: '810807', remarks: 'Late' }],
    edit: markFirstAnswer,
    atSchool: reviewAtSchool,
    kept: [2, 0, 'Late'],
  },
  {
    name: "a test's marks and remarks",
    read: openReview,
    change: ['questionMark', { scheduleUserId: '810807', questionId: LAST_ANSWER, marks: 1 }],
    edit: () => typeRemarks('Good').then(save),
    atSchool: reviewAtSchool,
    kept: [0, 1, 'Good'],
  },
]

const observed = '830101'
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
    atSchool: () => marksAtSchool(observed),
    kept: ['3.00', 'Good'],
  },
  {
    name: 'remarks and score of an observation',
    read: openObservation,
    change: ['marks', { scheduleUserId: observed, remarks: 'Late' }],
    edit: () => field('Score').fill('7.5').then(save),
    atSchool: () => marksAtSchool(observed),
    kept: ['7.50', 'Late'],
  },
  {
    name: 'two levels of an observation, with their total',
    async read() {
      await changeAtSchool('marks', { scheduleUserId: '830205', marks: 18, remarks: 'Neat' })
      setKeys({ subjectId: SCIENCE.subjectId, planclasid: 1702, OfflineActivityId: 8302, EvaluationType: 1 })
      await fetchSchedules(SCIENCE, { extent: 'all', kind: 'assignment' })
      await open('OfflineActivityEvaluation')
      await tap(/^kabir khan/)
    },
    change: ['level', { scheduleUserId: '830205', rubricId: '722', levelId: '2' }],
    edit: () =>
      page.getByRole('radiogroup', { name: 'Protective clothing' }).getByRole('radio', { name: 'Level 4 (C)' }).click().then(save),
    atSchool: () => marksAtSchool('830205', 'AssignmentReport', SCIENCE.subjectId),
    kept: ['6.00', 'Neat'],
  },
]

test.each([...workCases, ...levelCases, ...testCases, ...observationCases])(
  'the school keeps both: $name',
  async ({ read, change, edit, atSchool, kept }) => {
    await read()
    await changeAtSchool(...change)
    await edit()
    expect(await atSchool()).toEqual(kept)
  },
)
