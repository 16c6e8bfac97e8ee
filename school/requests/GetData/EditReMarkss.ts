/*
 * Saves a teacher's marks and remarks for several students of one course and answers for each of
 * them. An edit passes through three steps: its entry is found, checked against the course and the
 * maximum, and saved by `save`, which also writes the reply element.
 */
import { handler, type School } from '../../handler'
import { belongsTo } from '../../schedules/course'
import { maximumOf, resultOf, stateOf } from '../../schedules/progress'
import { workStatus } from '../../schedules/reportElements'
import { changeEntry, type FoundEntry, findEntry } from '../../schedules/scheduleStore'
import { attributesAndChildren, attributesAndText, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { anything, decimal, id, optional } from '../../soap/values'
import { xml } from '../../soap/xml'

// The element is named Assignment for every kind of work.
const readsEdit = attributesAndText({ ScheduleUserId: id, Marks: optional(decimal) }, anything)
const reads = child('EditReMarks', attributesAndChildren({ UserId: id, ClassSectionId: id, SubjectId: id }, 'Assignment', readsEdit))

type Edit = ReturnType<typeof readsEdit>

/**
 * Saves marks and remarks. What is missing counts as none, except for the marks of a test, which follow from its questions.
 * Each student is accepted or refused alone, inside a successful reply.
 */
export default handler({ reads, isZipRequired: [1, undefined] }, ({ UserId, ClassSectionId, SubjectId, children }, school) => {
  // Made once for the whole request, then applied to the schedule of each edit.
  const isOfCourse = belongsTo(school, { teacherId: UserId, sectionId: ClassSectionId, subjectId: SubjectId })
  // Edits are handled in order and saved at once, so a refused one leaves the earlier ones in
  // place. If an id comes twice, the later edit is saved over the first.
  const results = children.map(edit => {
    const found = findEntry(school, edit.ScheduleUserId)
    return found && isOfCourse(found.schedule) && isAcceptable(school, found, edit)
      ? save(school, found, edit)
      : xml`<EditReMarks ScheduleUserId="${edit.ScheduleUserId}" Status="E001"/>`
  })
  return zip(xml`
    <Teacher UserId="${UserId}"><ClassSection id="${ClassSectionId}"><Subject Id="${SubjectId}">
      <EditReMarkss>${results}</EditReMarkss>
    </Subject></ClassSection></Teacher>`)
})

/**
 * Missing marks are compared as 0. With a maximum of 20, "20" passes and "20.5" is refused.
 */
const isAcceptable = ({ refusedEntries }: School, { schedule, entry }: FoundEntry, { Marks }: Edit) =>
  !refusedEntries.includes(entry.id) && Number(Marks ?? 0) <= maximumOf(schedule.item)

function save(school: School, found: FoundEntry, { Marks, text }: Edit) {
  const { item } = found.schedule
  // Used only when the edit has no marks: a test keeps those it had, while other work loses them.
  const otherMarks = item.kind === 'test' ? found.entry.marks : undefined
  const entry = changeEntry(school, found, { remarks: text, marks: Marks === undefined ? otherMarks : Number(Marks) })
  // Result and state are worked out from the changed entry, not the one found before, so the reply
  // shows the new marks. For a test they are left out.
  const outcome = xml`Result="${resultOf(item, entry, school.now)}" SubmittedStatus="${workStatus[stateOf(item, entry, school.now)]}"`
  return xml`<EditReMarks ScheduleUserId="${entry.id}" Status="S001" ${item.kind === 'test' ? '' : outcome}/>`
}
