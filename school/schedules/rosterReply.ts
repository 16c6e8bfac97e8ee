/*
 * Answers a request for a section's roster with one zipped XML element: teacher, section and
 * subject enclose the students, followed by the groups. The groups are filtered first, because the
 * `GroupId` of each student and the list at the end must name the same ones.
 */
import type { School } from '../handler'
import { type Reply, zip } from '../soap/replies'
import { id, wholeNumberOrNothing } from '../soap/values'
import { xml } from '../soap/xml'
import { rosterOf, teacherOf } from '../world/find'
import type { Group, Student } from '../world/types/studentTypes'

/** The subject is empty or 0 when a quiz or a placement test is assigned. */
export const rosterValues = { userid: id, ClassSectionId: id, SubjectId: wholeNumberOrNothing }

/** Lists a section's students and, if wanted, the groups that the teacher sees. */
export function rosterReply({ world }: School, asked: Record<keyof typeof rosterValues, string>, hasGroups: boolean): Reply {
  const teacher = teacherOf(world, asked.userid)
  const roster = rosterOf(world, asked.ClassSectionId)
  // The default makes a group without a teacher pass as the asking teacher's own, so every teacher
  // sees it, while another teacher's group drops out.
  const groups = hasGroups ? roster.groups.filter(({ teacherId = teacher.id }) => teacherId === teacher.id) : []
  return zip(xml`
    <Teacher Userid="${teacher.id}"><ClassSection id="${roster.sectionId}"><Subject id="${asked.SubjectId}">
      <users>${roster.students.map(student => userElement(student, groups))}</users>${groups.map(groupElement)}
    </Subject></ClassSection></Teacher>`)
}

function userElement({ id, name }: Student, groups: readonly Group[]) {
  // A student in groups 3 and 5 gets the `GroupId` 3|5; one in no visible group gets no such
  // attribute.
  const groupIds = groups.filter(({ studentIds }) => studentIds.includes(id)).map(group => group.id)
  return xml`<User Id="${id}" Name="${name}" ${groupIds.length ? xml`GroupId="${groupIds.join('|')}"` : ''}/>`
}

const groupElement = ({ id, name, teacherId }: Group) =>
  xml`<Group GroupId="${id}" GroupName="${name}" GroupType="${teacherId ? 'MyGroup' : 'ClassTeacher'}"/>`
