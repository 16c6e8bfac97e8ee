/*
 * Answers reports of how long content was used with one fixed success and keeps nothing of them.
 */
import { handler } from '../../handler'
import { attributes, children } from '../../soap/readers'
import { status } from '../../soap/replies'
import { anyText, anything, contentUsageTime, contentUsageTimeOrNothing, exactly, id, wholeNumberOrNothing } from '../../soap/values'

/**
 * The form of one entry. `sessionId` and `type` have a single permitted value each, so a client
 * that sends another one needs a change here.
 */
const usage = attributes({
  userId: id,
  organizationId: id,
  scheduledUserID: wholeNumberOrNothing,
  assetId: id,
  classId: id,
  sectionId: id,
  subjectId: id,
  startDateTime: contentUsageTime,
  endDateTime: contentUsageTimeOrNothing,
  assetName: anyText,
  organizationName: anyText,
  className: anyText,
  subjectName: anyText,
  sectionName: anyText,
  sessionId: exactly('0'),
  assetSubTypeId: wholeNumberOrNothing,
  assetTypeName: anything,
  assetTypeId: wholeNumberOrNothing,
  assetSubTypeName: anything,
  type: exactly('3'),
})

export default handler({ reads: children('ContentUsageTimeHistory', usage), isZipRequired: 0 }, () => status('S001', 'Success'))
