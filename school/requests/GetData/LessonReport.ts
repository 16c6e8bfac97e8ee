/*
 * Reports on one course's lessons: the three ids form the course, and the predicate keeps only
 * schedules whose item is a lesson.
 */
import { handler } from '../../handler'
import { reportReply } from '../../schedules/reportReplies'
import { attributes, child } from '../../soap/readers'
import { id } from '../../soap/values'

const reads = child('LessonReport', attributes({ UserId: id, ClassSectionId: id, SubjectId: id }))

export default handler({ reads }, ({ UserId, ClassSectionId, SubjectId }, school) =>
  reportReply(school, { teacherId: UserId, sectionId: ClassSectionId, subjectId: SubjectId }, ({ item }) => item.kind === 'lesson'),
)
