export interface Teacher {
  id: string
  /** Id at the school's web portal. */
  webId: string
  loginName: string
  password: string
  firstName: string
  lastName: string
  mobile: string
  email: string
  address: string
  /** Chosen with the first change of the password. */
  security?: { question: string; answer: string }
  hasAcceptedTerms: boolean
  /** Sent to the teacher who has forgotten the password. */
  oneTimeCode?: { code: string; expiresAt: number }
  /** The teacher has proved their identity without the password, and may set a new one. */
  mayResetPassword?: boolean
  isDeactivated?: boolean
  /** The token with which a partner app signs the teacher in. */
  partnerToken?: string
  /** A token signs in once only: it stays in the browser's history. */
  usedPartnerTokens?: readonly string[]
  /** Set after a partner sign-in: the school then accepts this teacher without a password. */
  isVouchedFor?: boolean
  /** The sections that the teacher teaches, such as "VII-A". */
  sections: readonly string[]
  /** Sections that the teacher taught earlier. The app keeps them, but shows them nowhere. */
  formerSections?: readonly string[]
  /** The section that the teacher leads. */
  classTeacherOf?: string
  /** How often the platform has given the teacher other classes, and what the last time was. */
  moves: { count: number; last?: 'promoted' | 'demoted' }
  /** Left out where the platform has never counted. */
  hasNotificationCounts?: boolean
  survey?: { scheduleUserId: string; isOpen: boolean }
}
