/*
 * Builds the lesson plan tables for one subject by handing planContent a reduced copy of the plan.
 * The createdBy value selects which lesson each chapter carries and whose name goes on the rows.
 * The result is then cut down to the lesson tables, and the rows get the sharer's details before
 * being zipped as JSON.
 */
import { sharedPlans } from '../../content/sharedPlans'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { anyText, exactly, id } from '../../soap/values'
import { sentLessons } from '../../tables/lessonMetadata'
import { planContent } from '../../tables/planContent'
import { requestedPlace } from '../../tables/requestedPlace'
import { sharerOf, teacherLessons } from '../../world/teacherContent'

const reads = child(
  'LessonPlanMetadata',
  attributes({ userId: id, classId: id, planClassId: id, schoolCode: anyText, createdBy: exactly('my', 'shared') }),
)

const LESSON_TABLES = ['LessonPlanAsset', 'UserDefineMetadata', 'MetadataSkills', 'LessonResources']

/** Sends the teacher's own or shared lesson plans of a subject, as tables in the form of a synchronisation's. */
export default handler({ reads, isZipRequired: 1 }, (asked, { world, records }) => {
  const place = requestedPlace(world, asked)
  const creator = asked.createdBy === 'my' ? 'own' : 'shared'
  const { name, schoolName } = sharerOf(world, place.userId, creator)
  // Only used for shared plans: further lessons of a chapter are sent if their id is among these.
  const sharedIds = sharedPlans({ records, world })
  const chapters = place.plan.chapters.map(chapter => ({
    ...chapter,
    resources: [],
    furtherLessons: creator === 'shared' ? sentLessons(chapter).filter(({ id }) => sharedIds.has(id)) : [],
    lesson: teacherLessons(chapter)[creator],
  }))
  // Columns to set on every row of a table, by table name. They are spread last, so they replace
  // values that planContent gave; a table not listed here keeps its rows as they are.
  const ofTeacher: Partial<Record<string, object>> = {
    LessonPlanAsset: { isPreloaded: 0, SharedByName: name, SharedByOrgName: schoolName },
    UserDefineMetadata: { isPreloaded: 0 },
  }
  // Books are emptied here and chapter resources above, so that planContent gets the lessons
  // without that material.
  const tables = planContent(world, { ...place, plan: { ...place.plan, books: [], chapters } })
    .filter(table => LESSON_TABLES.includes(table.name))
    .map(table => ({ ...table, rows: table.rows.map(row => ({ ...row, ...ofTeacher[table.name] })) }))
  return { zip: { 'ResponseData.json': JSON.stringify({ tables }) } }
})
