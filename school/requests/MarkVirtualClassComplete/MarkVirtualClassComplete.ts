/*
 * Marks a planned meeting as held, after looking up the user as a teacher, and refuses a meeting
 * id that the store does not have.
 */
import { handler } from '../../handler'
import { plannedMeetings } from '../../notifications/meetingStore'
import { Refusal } from '../../Refusal'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { teacherOf } from '../../world/find'

const reads = child('VirtualClass', attributes({ meetingId: id, userId: id, isMarked: exactly('1') }))

/** Whoever joins a meeting may report it as held. */
export default handler({ reads, isZipRequired: 0 }, ({ meetingId, userId }, school) => {
  teacherOf(school.world, userId)
  const meeting = plannedMeetings(school).get(meetingId)
  if (!meeting) throw new Refusal('The school has no meeting of this id')
  // Stores a copy with the flag under the same id, so the other details stay and a repeated
  // request ends in the same state.
  plannedMeetings(school).set(meetingId, { ...meeting, isHeld: true })
  return json({ statusCode: 'S001' })
})
