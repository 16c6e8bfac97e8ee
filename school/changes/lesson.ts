import type { Change } from '../changes'
import { Refusal } from '../Refusal'
import { chapterPlaces, withChapters } from '../world/find'
import { lessonImage, p } from '../world/lessons/lessonDrafts'
import type { Lesson } from '../world/types/lessonTypes'

/**
 * An editor corrects the school's plan `lessonId`, and with it the periods that follow it and the copies that teachers made of it:
 * its `title`, or the `text` of its first stage, with a new `picture` of `packages/media/`.
 */
const lesson: Change = (school, { lessonId, title, text, picture }) => {
  const isMeant = ({ id }: Lesson) => id === lessonId
  const corrected = (plan: Lesson): Lesson => {
    if (!isMeant(plan)) return plan
    const image = picture === undefined ? '' : lessonImage(String(picture), String(text))
    const stages = plan.stages.map((stage, index) =>
      index || text === undefined ? stage : { ...stage, description: p(String(text)) + image },
    )
    return { ...plan, stages, title: title === undefined ? plan.title : String(title) }
  }
  if (!chapterPlaces(school.world).some(({ chapter }) => [chapter.lesson, ...chapter.furtherLessons].some(isMeant)))
    throw new Refusal('No lesson plan has this lessonId')
  school.changeWorld(world =>
    withChapters(world, chapter => ({
      ...chapter,
      lesson: corrected(chapter.lesson),
      furtherLessons: chapter.furtherLessons.map(corrected),
    })),
  )
}

export default lesson
