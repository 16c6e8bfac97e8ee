/*
 * Replaces a teacher's personal details and security question with those from the request, and
 * answers with a bare status.
 */
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { status } from '../../soap/replies'
import { anyText, anything, exactly, id } from '../../soap/values'
import { teacherOf } from '../../world/find'

const reads = child(
  'UpdateUserDetail',
  attributes({
    UserId: id,
    FirstName: anyText,
    LastName: anything,
    EmailId: anything,
    AddressLine1: anything,
    AddressLine2: exactly(''),
    AddressLine3: exactly(''),
    Mobilenum: anything,
    Photo: exactly(''),
    SecureAnswer: anyText,
    SecureQuestion: anyText,
  }),
)

export default handler({ reads, isZipRequired: 0 }, (asked, { world, changeTeacher }) => {
  // Only a question from the school's own list is accepted, word for word. The test comes before
  // the change, so a refused request leaves all details as they were.
  if (!world.securityQuestions.includes(asked.SecureQuestion)) return status('E001', 'The school does not ask this question')
  // The question and its answer are stored together, so an answer cannot remain beside a newer
  // question.
  changeTeacher(teacherOf(world, asked.UserId).id, {
    firstName: asked.FirstName,
    lastName: asked.LastName,
    email: asked.EmailId,
    address: asked.AddressLine1,
    mobile: asked.Mobilenum,
    security: { question: asked.SecureQuestion, answer: asked.SecureAnswer },
  })
  return status('S001', 'Updated')
})
