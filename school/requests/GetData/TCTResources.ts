/*
 * Looks through the classes, their subjects and their chapters for the lesson with the requested
 * id, and answers with the package of that lesson in its place.
 */
import { periodPackage } from '../../classroom/periodPackage'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { status } from '../../soap/replies'
import { databaseTime, id } from '../../soap/values'
import { teacherOf } from '../../world/find'

const reads = child('TCTResource', attributes({ LessonPlanAssetId: id, UserID: id, StartDate: databaseTime, EndDate: databaseTime }))

export default handler({ reads }, ({ LessonPlanAssetId, UserID }, { world }) => {
  teacherOf(world, UserID)
  for (const schoolClass of world.classes)
    for (const plan of schoolClass.subjects)
      for (const chapter of plan.chapters) {
        // A chapter's main lesson and its further ones are searched as one list. The `id` in the
        // callback is the lesson's own and hides the imported reader.
        const lesson = [chapter.lesson, ...chapter.furtherLessons].find(({ id }) => id === LessonPlanAssetId)
        // Returning here ends all three loops, so the first match wins.
        if (lesson) return periodPackage(world, { schoolClass, plan, chapter }, lesson)
      }
  return status('E001', 'There is no such lesson plan')
})
