import type { Row } from '../../../base/schema/schema'

/** What the device knows of a teacher who signed in on it. */
export type StoredTeacher = Pick<Row<'UserDetails'>, 'IsERPLogin' | 'IsTermsAndConditionsAccepted' | 'isUserActive'> &
  Pick<Row<'UserActivity'>, 'LastSyncTime'>

interface Demands {
  areTermsRequired: boolean
  isPasswordChangeDue: boolean
}

/** Where a launch leads: to a page on the way to the first class, or home. */
export function endOfLaunch(teacher: StoredTeacher | undefined, { areTermsRequired, isPasswordChangeDue }: Demands) {
  if (!teacher || isSignedOut(teacher)) return 'Login'
  if (areTermsRequired && !teacher.IsTermsAndConditionsAccepted) return 'Login'
  if (isPasswordChangeDue) return 'PasswordChange'
  return teacher.LastSyncTime ? 'home' : 'DownloadPreloadedContents'
}

/** A partner app has to vouch for its teachers at every launch. */
const isSignedOut = ({ isUserActive, IsERPLogin }: StoredTeacher) => isUserActive === '0' || IsERPLogin === 1
