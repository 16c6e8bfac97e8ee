import { addUserDocument, addUserRefusal } from '../../assigning/addUserReply'
import { assignableItems, type PlacedItem } from '../../assigning/assignableItems'
import { allHave, periodBetween, studentsOf } from '../../assigning/recipients'
import { handler } from '../../handler'
import { planOf } from '../../schedules/course'
import { addSchedule } from '../../schedules/scheduleStore'
import { attributes, child } from '../../soap/readers'
import { inline, status, zip } from '../../soap/replies'
import {
  anyText,
  exactly,
  groupIdList,
  id,
  idList,
  idOrNothing,
  idOrZero,
  optional,
  scheduleTime,
  wholeNumberOrNothing,
} from '../../soap/values'
import { teacherOf } from '../../world/find'
import type { SubjectPlan } from '../../world/types/classTypes'
import type { Behaviour } from '../../world/types/scheduleTypes'

const reads = child(
  'Assign',
  attributes({
    Type: anyText,
    UserId: id,
    ClassSectionId: id,
    SubjectId: idOrNothing,
    TopicId: idOrZero,
    AssignId: idList,
    StudentIds: idList,
    StartDate: scheduleTime,
    EndDate: scheduleTime,
    lessonPlanAssetID: optional(wholeNumberOrNothing),
    PlanClassId: optional(idOrNothing),
    // "null" from a device that has no gradable type.
    ActivityPoolTypeID: optional(anyText),
    GroupIds: optional(groupIdList),
    appCode: optional(exactly('ZORV')),
    isDirectSchedule: optional(exactly('1')),
  }),
)

/** Makes one schedule for each item, unless all students have all items in an overlapping period. */
export default handler({ reads, isZipRequired: [0, undefined] }, (asked, school, call) => {
  const { world } = school
  const course = { teacherId: teacherOf(world, asked.UserId).id, sectionId: asked.ClassSectionId, subjectId: asked.SubjectId }
  const items = assignableItems(world, asked.Type, asked.AssignId)
  const plan = planOf(world, course.sectionId, asked.SubjectId || (items[0]?.planId ?? ''))
  const students = studentsOf(world, course.sectionId, asked.StudentIds)
  const period = periodBetween(asked.StartDate, asked.EndDate)
  const reply = call.isZipRequired ? inline : zip

  // Only the live class names a plan and no groups. It may launch a quiz again.
  const isClassQuiz = asked.Type === 'Test' && asked.PlanClassId !== undefined && asked.GroupIds === undefined

  if (!isClassQuiz && items.every(({ item }) => allHave(school, item, students, period)))
    return asked.isDirectSchedule ? status('S003', 'Already assigned') : reply(addUserRefusal(course, 'S999'))

  const about = { teacherId: course.teacherId, sectionId: course.sectionId, planId: plan.id, ...period }
  // In a quiz nobody does anything until it is launched over the socket.
  const script = isClassQuiz ? students.map((): Behaviour => 'never') : undefined
  const schedules = items.map(placed =>
    addSchedule(school, { ...about, item: placed.item, chapterId: chapterOf(placed, plan, asked.TopicId) }, students, script),
  )
  return asked.isDirectSchedule ? status('S001', 'Success') : reply(addUserDocument(school, course, schedules))
})

/** The chapter that the topic is or lies in, or else the item's own. None for "0", which stands for all chapters. */
const chapterOf = ({ chapterId }: PlacedItem, { chapters }: SubjectPlan, topicId: string) =>
  topicId === '0'
    ? undefined
    : (chapters.find(chapter => [chapter, ...chapter.concepts].some(topic => topic.id === topicId))?.id ?? chapterId)
