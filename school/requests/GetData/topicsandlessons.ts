/*
 * Answers with the topic elements of a subject plan, followed by its lesson plans from all
 * chapters as one flat list. The asking teacher's name and id are written into each lesson plan
 * element. A subject without a plan gets status E001.
 */
import { topicElements } from '../../content/topicElements'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { inline, status } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { sentLessons } from '../../tables/lessonMetadata'
import { findPlan } from '../../tables/planContent'
import { teacherOf } from '../../world/find'

const reads = child('topicandlesson', attributes({ userid: id, subjectid: id, topicids: exactly(''), lessonPlanId: exactly('') }))

/** Lists the chapters, concepts and lesson plans of a subject plan. */
export default handler({ reads, isZipRequired: 0 }, ({ userid, subjectid }, { world }) => {
  const teacher = teacherOf(world, userid)
  const plan = findPlan(world, subjectid)?.plan
  if (!plan) return status('E001', 'There is no such subject')
  // The index is counted after deleted lessons are dropped, so orderId has no gaps, and it starts
  // again at 0 in each chapter. If the second of three lessons is deleted, the first gets 0 and
  // the third gets 1.
  const lessonPlans = plan.chapters.flatMap(chapter =>
    sentLessons(chapter)
      .filter(({ status }) => status !== 'deleted')
      .map(
        (lesson, index) => xml`
          <LessonPlan LessonPlannId="${lesson.id}" LessonPlanname="${lesson.title}" planclasid="${plan.id}" topicId="${chapter.id}"
            conceptId="" teacherName="${teacher.firstName} ${teacher.lastName}" teacherid="${teacher.id}" orderId="${index}"/>`,
      ),
  )
  return inline(xml`${topicElements(plan)}<LessonPlans>${lessonPlans}</LessonPlans>`)
})
