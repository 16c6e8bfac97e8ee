import type { Change } from '../changes'
import { session } from '../session'

/**
 * The platform ends the teacher's session, as when she signs in on another device. Until the next sign-in it answers with status 401, and
 * a partner's token vouches for nobody any more.
 */
const sessionEnd: Change = school => {
  session(school).isOver = true
  for (const { id } of school.world.teachers) school.changeTeacher(id, { isVouchedFor: false })
}

export default sessionEnd
