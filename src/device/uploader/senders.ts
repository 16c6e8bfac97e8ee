import type { WaitingKind } from '../../base/marks/waiting'
import { sendLevels } from './levelsSender'
import type { Sender } from './sender'
import { sendTestMarks, sendTestRemarks } from './testReviewSender'
import { sendWorkMarks } from './workMarksSender'

/** What is sent of each student, in this order. The additions are the rubric levels of work, or the remarks of a test. */
export const PARTS = ['marks', 'additions'] as const

export type Part = (typeof PARTS)[number]

/** The senders of each kind of work. */
export const senders: Record<WaitingKind, Record<Part, Sender>> = {
  assignment: { marks: sendWorkMarks, additions: sendLevels },
  labActivity: { marks: sendWorkMarks, additions: sendLevels },
  test: { marks: sendTestMarks, additions: sendTestRemarks },
}
