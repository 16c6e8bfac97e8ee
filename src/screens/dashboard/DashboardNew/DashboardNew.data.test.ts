/*
 * Checks how the rows of a class section become subjects or, for a pre-primary class, themes. Each
 * test fills the emptied tables with rows that should appear next to rows that differ in one
 * respect and should not, then reads them through teachingOf. The user id in the store has to
 * equal the one in the rows, since the queries filter by it.
 */
import { beforeEach, expect, test } from 'vitest'
import type { Row } from '../../../base/schema/schema'
import { store } from '../../../base/store/store'
import type { ClassSection } from '../../../flows/classes/classes'
import { emptyDevice, fillTables } from '../../../testing/device'
import { teachingOf } from './DashboardNew.data'

const UserID = '501'
const section: ClassSection = { id: '7A', name: 'VII-A', className: 'VII', classId: '7', isClassTeacher: false, hasClassLevelBooks: false }

beforeEach(async () => {
  await emptyDevice()
  store.set('UserID', UserID)
})

/** Stores subjects of the section. Each has its plan id as its id, and is downloaded unless listed in `missing`. */
const fill = (subjects: readonly (Partial<Row<'Subject'>> & { planclasid: string })[], missing: readonly string[] = []) =>
  fillTables({
    Subject: subjects.map(subject => ({ UserID, ClassSectionID: section.id, isUserTaged: 1, subjectid: subject.planclasid, ...subject })),
    LicenseTracking: subjects.map(({ planclasid }) => ({
      UserID,
      SubjectID: planclasid,
      Downloaded: missing.includes(planclasid) ? 0 : 1,
    })),
  })

test('shows the subjects that the teacher has now and whose content is there, in the order of the school', async () => {
  await fill(
    [
      { planclasid: '1', orderId: 2, subjectname: 'संस्कृत' },
      {
        planclasid: '2',
        orderId: 1,
        subjectname: 'Children&#39;s Literature',
        subjectBGColor: '#f8bbd0',
        ChapterCount: '1',
        QuestionCount: '10',
      },
      { planclasid: '3', orderId: 0, subjectname: 'Waits for its content' },
      { planclasid: '4', orderId: 0, subjectname: 'Given up', isUserTaged: 0 },
      { planclasid: '5', orderId: 0, subjectname: 'Of another class', ClassSectionID: '8A' },
    ],
    ['3'],
  )
  // Subjects 3, 4 and 5 have the lowest order number and would come first if they slipped through.
  // Subject 2 precedes subject 1 because 1 is less than 2 in orderId, although it was stored
  // later.
  const { subjects, themes } = await teachingOf(section)
  expect(themes).toEqual([])
  // The lists must also agree in length, so an additional subject fails the test. The missing
  // ResourceCount arrives as an empty text, and the encoded apostrophe is decoded.
  expect(subjects).toMatchObject([
    { name: "Children's Literature", colour: '#f8bbd0', counts: { chapters: '1', questions: '10', resources: '' } },
    { name: 'संस्कृत' },
  ])
})

test.each([
  ['Hindi', 'जानवर'],
  ['Kannada', ''],
])('a pre-primary class shows each theme of their subjects once; with %s its second name is "%s"', async (second, languageName) => {
  await fill([
    { planclasid: '1', subjectname: 'English', classType: 'Pre-KG' },
    { planclasid: '2', subjectname: second, classType: 'Pre-KG' },
    { planclasid: '3', subjectname: 'English', classType: 'Pre-KG', ClassSectionID: '8A' },
  ])
  const theme = (PlanClassId: number, ThemeName: string, QuestionCount: string, ResourceCount: string, languageThemeName = '') => ({
    UserID,
    PlanClassId,
    ThemeName,
    QuestionCount,
    ResourceCount,
    languageThemeName,
  })
  // The counts are texts, and 9 against 10 shows whether they are compared as numbers: as texts, 9
  // would win. Weather hangs on plan 3, which belongs to section 8A.
  await fillTables({
    Theme: [
      theme(1, 'Food', 'none', ''),
      theme(1, 'Animals', '9', '4', 'जानवर'),
      theme(2, 'Animals', '10', '3'),
      theme(3, 'Weather', '5', '5'),
    ],
  })
  // Animals takes 10 questions from one subject and 4 resources from the other, since each maximum
  // stands for itself. Food has no readable numbers, and both casts give 0.
  expect((await teachingOf(section)).themes).toEqual([
    { name: 'Animals', languageName, counts: { questions: '10', resources: '4' } },
    { name: 'Food', languageName: '', counts: { questions: '0', resources: '0' } },
  ])
})
