import type { Row } from '../../../base/schema/schema'

/** What the device knows of a teacher who signed in on it. */
export type StoredTeacher = Pick<Row<'UserDetails'>, 'IsERPLogin' | 'IsTermsAndConditionsAccepted' | 'isUserActive'> &
  Pick<Row<'UserActivity'>, 'LastSyncTime'>

interface Demands {
  areTermsRequired: boolean
  isPasswordChangeDue: boolean
  /** A partner app has opened this one for the teacher. */
  isVouchedFor: boolean
}

/** Where a launch leads: to a page on the way to the first class, or home. */
export function endOfLaunch(teacher: StoredTeacher | undefined, { areTermsRequired, isPasswordChangeDue, isVouchedFor }: Demands) {
  if (!teacher || teacher.isUserActive === '0') return 'Login'
  // A partner app has to vouch for its teachers at every launch.
  if (teacher.IsERPLogin && !isVouchedFor) return 'Login'
  if (areTermsRequired && !teacher.IsTermsAndConditionsAccepted) return 'Login'
  if (isPasswordChangeDue && !teacher.IsERPLogin) return 'PasswordChange'
  return teacher.LastSyncTime ? 'home' : 'DownloadPreloadedContents'
}
