import { bit } from '../numbers'
import type { Chapter, SchoolClass, Section, SubjectPlan } from '../world/types/classTypes'
import type { Teacher } from '../world/types/teacherTypes'
import type { World } from '../world/world'
import { sentLessons } from './lessonMetadata'
import type { Table } from './table'

interface Taught {
  schoolClass: SchoolClass
  section: Section
  /** False for sections that the teacher no longer teaches. */
  isCurrent: boolean
}

interface TaughtPlan extends Taught {
  plan: SubjectPlan
}

/** Returns the tables of the teacher's classes and subjects. */
export function subjectDetails(teacher: Teacher, { classes }: World): Table[] {
  const sections = classes.flatMap(schoolClass => taughtIn(schoolClass, teacher))
  const withSubjects = sections.filter(({ section }) => section.hasSubjects)
  const plans = classes.flatMap(schoolClass => plansOf(withSubjects.filter(taught => taught.schoolClass === schoolClass)))
  const ofTeacher = { UserID: teacher.id }
  const own = (rows: Table['rows']) => rows.map(row => ({ ...ofTeacher, ...row }))
  return [
    {
      name: 'ClassSection',
      scope: ofTeacher,
      key: ['ClassSectionID', 'UserID'],
      rows: own(sections.map((taught, index) => sectionRow(taught, index, teacher))),
    },
    {
      name: 'Subject',
      scope: ofTeacher,
      key: ['subjectid', 'ClassSectionID', 'UserID'],
      rows: own(withSubjects.flatMap(taught => taught.schoolClass.subjects.map((plan, index) => subjectRow({ ...taught, plan }, index)))),
    },
    {
      name: 'LicenseTracking',
      scope: ofTeacher,
      key: ['UserID', 'ClassId', 'SubjectID'],
      rows: own([...plans.map(licenseRow), ...classes.flatMap(schoolClass => formerLicenseRows(schoolClass, plans))]),
    },
    { name: 'Theme', scope: ofTeacher, rows: own(plans.flatMap(themeRows)) },
    { name: 'Topic', scope: ofTeacher, rows: own(plans.flatMap(topicRows)) },
  ]
}

/** Sections of one class share their plans. */
function plansOf(sections: readonly Taught[]): TaughtPlan[] {
  const taught = sections.find(({ isCurrent }) => isCurrent) ?? sections[0]
  return taught ? taught.schoolClass.subjects.map(plan => ({ ...taught, plan })) : []
}

function taughtIn(schoolClass: SchoolClass, { sections, formerSections = [] }: Teacher): Taught[] {
  const name = (section: Section) => `${schoolClass.name}-${section.name}`
  return schoolClass.sections
    .filter(section => [...sections, ...formerSections].includes(name(section)))
    .map(section => ({ schoolClass, section, isCurrent: sections.includes(name(section)) }))
}

function sectionRow({ schoolClass, section, isCurrent }: Taught, index: number, { classTeacherOf }: Teacher) {
  const name = `${schoolClass.name}-${section.name}`
  return {
    ClassSectionID: section.id,
    ClassSectionName: name,
    IsClassTeacher: classTeacherOf === name ? 'Y' : 'N',
    isUserTaged: bit(isCurrent),
    ClassName: schoolClass.name,
    SectionName: section.name,
    ClassId: schoolClass.id,
    SectionId: `${section.id}0`,
    orderId: index,
    isClassLevelBooksEnabled: bit(schoolClass.hasClassLevelBooks),
  }
}

const subjectRow = ({ schoolClass, section, isCurrent, plan }: TaughtPlan, index: number) => ({
  ClassId: schoolClass.id,
  subjectid: plan.subjectId,
  ClassSectionID: section.id,
  subjectname: plan.name,
  description: `${plan.name} for class ${schoolClass.name}`,
  planclasid: plan.id,
  bookid: '',
  SubjectImage: '',
  isUserTaged: bit(isCurrent),
  orderId: index,
  SubjectCode: `S${plan.id}`,
  ClassCode: `C${schoolClass.id}`,
  TransactionType: '',
  classType: schoolClass.type,
  subjectBGColor: plan.colour,
  ...countsOf(plan.chapters, plan.books.length),
})

const licenseRow = ({ schoolClass, plan, isCurrent }: TaughtPlan) => ({
  ClassId: schoolClass.id,
  SubjectID: plan.id,
  isUserTaged: bit(isCurrent),
})

/** The plans of earlier years, for the classes that the teacher has. */
const formerLicenseRows = ({ id, formerPlanIds = [] }: SchoolClass, plans: readonly TaughtPlan[]) =>
  plans.some(({ schoolClass }) => schoolClass.id === id)
    ? formerPlanIds.map(SubjectID => ({ ClassId: id, SubjectID, isUserTaged: bit(false) }))
    : []

const themeRows = ({ schoolClass, section, plan }: TaughtPlan) =>
  plan.themes.map((theme, index) => ({
    classId: schoolClass.id,
    ClassSectionID: section.id,
    subjectid: plan.id,
    ThemeName: theme.name,
    PlanClassId: plan.id,
    ParentId: 0,
    orderId: index,
    ...countsOf(plan.chapters.filter(({ themeId }) => themeId === theme.id)),
    languageThemeName: theme.hindiName,
    themeId: theme.id,
  }))

/** The chapters, each with the concepts in it. */
function topicRows({ section, plan }: TaughtPlan) {
  const row = (topic: { id: string; title: string }, { themeId = '' }: Chapter, parentId: string, index: number) => ({
    TopicID: topic.id,
    ClassSectionID: section.id,
    subjectid: plan.id,
    TopicTitle: topic.title,
    Description: '',
    PlanClassId: plan.id,
    ParentId: parentId,
    orderId: index,
    orderString: String(index + 1).padStart(4, '0'),
    TopicCode: `T${topic.id}`,
    themeId,
    TransactionType: '',
  })
  return plan.chapters.flatMap((chapter, index) => [
    row(chapter, chapter, '0', index),
    ...chapter.concepts.map((concept, position) => row(concept, chapter, chapter.id, position)),
  ])
}

/** Whole numbers, which the app keeps as texts. */
function countsOf(chapters: readonly Chapter[], classLevelBooks = 0) {
  const books = chapters.flatMap(({ resources }) => resources).filter(({ kind }) => kind === 'book' || kind === 'workbook').length
  const all = chapters.reduce((sum, { resources }) => sum + resources.length, 0)
  return {
    ChapterCount: String(chapters.length),
    LessonPlanCount: String(chapters.flatMap(sentLessons).filter(({ status }) => !status).length),
    ResourceCount: String(all - books),
    EbookCount: String(books + classLevelBooks),
    QuestionCount: String(chapters.length * QUESTIONS_IN_A_TEST),
  }
}

const QUESTIONS_IN_A_TEST = 10
