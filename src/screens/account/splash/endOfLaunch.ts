import type { Row } from '../../../base/schema/schema'

/** The stored fields of the teacher that decide the first page. */
export type StoredTeacher = Pick<Row<'UserDetails'>, 'IsERPLogin' | 'IsTermsAndConditionsAccepted' | 'isUserActive'> &
  Pick<Row<'UserActivity'>, 'LastSyncTime'>

interface Requirements {
  areTermsRequired: boolean
  isPasswordChangeDue: boolean
  /** A partner app has signed the teacher in at this launch. */
  hasPartnerToken: boolean
}

/** Returns the first page after the start: a sign-in or set-up page, or the dashboard. */
export function endOfLaunch(teacher: StoredTeacher | undefined, { areTermsRequired, isPasswordChangeDue, hasPartnerToken }: Requirements) {
  if (!teacher || teacher.isUserActive === '0') return 'Login'
  // A partner's teacher must be signed in by the partner app at every launch.
  if (teacher.IsERPLogin && !hasPartnerToken) return 'Login'
  if (areTermsRequired && !teacher.IsTermsAndConditionsAccepted) return 'Login'
  if (isPasswordChangeDue && !teacher.IsERPLogin) return 'PasswordChange'
  return teacher.LastSyncTime ? 'home' : 'DownloadPreloadedContents'
}
