import { numberedQuestions } from './questions/drafts'
import { questionsOn } from './questions/questionBank'
import type { Assessment, PlacementTest, TermTest } from './types/assessmentTypes'
import type { SchoolClass, SubjectPlan } from './types/classTypes'
import type { QuestionDraft } from './types/testQuestionTypes'

/** VII has assessments in both years, IX only in the current one. The other classes have none. */
const yearsAgoByClass: Partial<Record<string, readonly number[]>> = { VII: [0, 1], IX: [0] }

/** The placement test of class 17 is 178001, and 178011 a year earlier; plan 1701 has 1701801 …. Asset ids append a 7. */
export const assessmentsFor = (classes: readonly SchoolClass[]): Assessment[] =>
  classes.flatMap(schoolClass =>
    (yearsAgoByClass[schoolClass.name] ?? []).flatMap(yearsAgo => [
      placementTest(schoolClass, yearsAgo),
      ...schoolClass.subjects.filter(({ chapters }) => chapters.length > 1).flatMap(plan => termTests(schoolClass, plan, yearsAgo)),
    ]),
  )

/** The test of an assessment or a quiz, with the asset id that follows from its assessment id. */
export const testWithId = (assessmentId: string, title: string, minutes: number, questions: readonly QuestionDraft[]) => ({
  id: `${assessmentId}7`,
  title,
  minutes,
  questions: numberedQuestions(`${assessmentId}7`, questions),
})

/** The questions that need no teacher to mark them. */
export const objectiveQuestionsOn = (...chapterTitles: string[]) =>
  questionsOn(...chapterTitles).filter(question => !('wordLimit' in question || 'picture' in question))

function placementTest({ id: classId, name, subjects }: SchoolClass, yearsAgo: number): PlacementTest {
  const id = `${classId}80${yearsAgo}1`
  const questions = subjects.slice(0, 3).flatMap(({ chapters }) => objectiveQuestionsOn(...chapters.map(({ title }) => title)).slice(0, 4))
  return { kind: 'placement', id, classId, yearsAgo, test: testWithId(id, `Class ${name} Placement Test`, 40, questions) }
}

function termTests({ id: classId }: SchoolClass, plan: SubjectPlan, yearsAgo: number): TermTest[] {
  const titles = plan.chapters.map(({ title }) => title)
  const [first, second] = [titles.slice(0, 1), titles.slice(1, 2)]
  const summative = { kind: 'summative', typeName: 'SA1', title: 'Half-yearly Examination', minutes: 90, chapters: titles } as const
  const formative = { kind: 'formative', minutes: 30 } as const
  const ofThisYear = [
    {
      ...formative,
      typeName: 'FA1',
      title: 'Unit Test 1',
      chapters: first,
      details: { syllabus: first, period: 'First term, weeks 6 to 8' },
    },
    // Its syllabus and period are not announced yet.
    { ...formative, typeName: 'FA2', title: 'Unit Test 2', chapters: second, details: { syllabus: [], period: '' } },
    { ...summative, details: { syllabus: titles, period: 'Last two weeks of the first term' } },
  ]
  return (yearsAgo ? [summative] : ofThisYear).map(({ title, minutes, chapters, ...about }, index) => {
    const id = `${plan.id}8${yearsAgo}${index + 1}`
    const test = testWithId(id, `${plan.name}: ${title}`, minutes, questionsOn(...chapters).filter(fitsOnPaper))
    return { ...about, id, classId, subjectId: plan.subjectId, yearsAgo, test }
  })
}

/** Papers are printed without pictures, sounds and films. */
const fitsOnPaper = (question: QuestionDraft) => !/MediaResources|<img/.test(JSON.stringify(question))
