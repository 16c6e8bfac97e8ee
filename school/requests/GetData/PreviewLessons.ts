/*
 * Previews one lesson as a zip of its metadata, chapter entries and files. The handler searches
 * the chapters in turn and stops at the first match, and packageMeta writes the same outer element
 * whether or not the lesson has entries.
 */
import { chapterElement } from '../../content/listElements'
import { handler } from '../../handler'
import { type LessonEntry, previewedLesson } from '../../packages/previewedLesson'
import { attributes, child } from '../../soap/readers'
import { status, zip } from '../../soap/replies'
import { id, padded, wholeNumberOrNothing } from '../../soap/values'
import { xml } from '../../soap/xml'
import { sentLessons } from '../../tables/lessonMetadata'
import { chapterPlaces, teacherOf } from '../../world/find'
import { teacherLessons } from '../../world/teacherContent'
import type { Lesson } from '../../world/types/lessonTypes'

const reads = child(
  'PreviewLesson',
  attributes({
    userid: padded(id),
    ClassSectionId: padded(id),
    SubjectId: padded(id),
    TopicId: padded(wholeNumberOrNothing),
    LessonId: padded(id),
  }),
)

export default handler({ reads }, async (asked, { world }) => {
  teacherOf(world, asked.userid)
  for (const place of chapterPlaces(world)) {
    const { own, shared } = teacherLessons(place.chapter)
    // The teacher's own lesson is answered at once with an empty chapter list and no files,
    // without going through previewedLesson.
    if (own.id === asked.LessonId) return zip(packageMeta(own, asked, []))
    // The shared lesson is searched after the chapter's sent lessons, and deleted ones do not
    // match. Without a match the loop moves on to the next chapter.
    const lesson = [...sentLessons(place.chapter), shared].find(each => each.id === asked.LessonId && each.status !== 'deleted')
    if (!lesson) continue
    const { entries, files } = await previewedLesson(place, lesson)
    return zip(packageMeta(lesson, asked, entries), files)
  }
  return status('E001', 'There is no such lesson')
})

/**
 * The subject and topic ids are echoed from the request, not taken from the lesson. Dates are
 * empty and the schedule id is 0 because a preview belongs to no schedule.
 */
const packageMeta = (lesson: Lesson, { SubjectId, TopicId }: ReturnType<typeof reads>, entries: readonly LessonEntry[]) => xml`
  <packageMeta assetid="${lesson.id}" assetname="${lesson.title}" assetdescription="" assettypeid="22" assettypename="Lesson"
    assetsubtypeid="52" AssetSubTypeName="Lesson" startdate="" enddate="" starttime="" endtime="" scheduledetailid="0"
    assetpath="" folderpath="" planclasid="0" subjectid="${SubjectId}" topicid="${TopicId}" subthemeid="0" classid="0">
    <Chapters>${entries.map((entry, index) => chapterElement(entry, index))}</Chapters>
  </packageMeta>`
