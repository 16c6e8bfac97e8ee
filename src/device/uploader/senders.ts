import type { WaitingKind } from '../../base/marks/waiting'
import { sendLevels } from './levelsSender'
import type { Sender } from './sender'
import { sendTestMarks, sendTestRemarks } from './testReviewSender'
import { sendWorkMarks } from './workMarksSender'

/** The senders of each kind of work, in the order in which they run for a student. */
export const senders: Record<WaitingKind, readonly Sender[]> = {
  assignment: [sendLevels, sendWorkMarks],
  labActivity: [sendLevels, sendWorkMarks],
  test: [sendTestMarks, sendTestRemarks],
}
