/*
 * Withdraws one schedule at the school and then removes its row from the device. The start time,
 * submissions and waiting marks are checked first, then the request is sent, and the reply's
 * verdicts decide whether the local delete runs. The question to the user is a separate function
 * that unassign does not call, so the caller has to ask beforehand.
 */
import { CAN_UNASSIGN, CANNOT_UNASSIGN } from '../../../base/codes/scheduleRules'
import { isRemovable } from '../../../base/marks/waiting'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { downloadFailureText, NETWORK_IS_NOT_AVAILABLE, SERVER_ERROR } from '../../../base/text/messages'
import { parseStoredDate } from '../../../base/time/dates'
import { attributeOf, elementsOf, NOT_XML, xml } from '../../../base/wire/xml'
import { deleteRecordsFromTable } from '../../../database/access'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { askToConfirm } from '../../../plugin/dialogs'
import { toastedFailure } from '../../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, zippedReplyOptions } from '../../../webservice/zip'
import type { ManagedSchedule } from './ManageTest.data'

export const confirmUnassign = () =>
  askToConfirm('Do you want to unassign the selected schedule(s)?', { title: 'Morning Bell', yes: 'Yes', no: 'No' })

/** Withdraws a schedule at the school, then deletes its row. Rejects after a toast, and then changes nothing. */
export async function unassign(schedule: ManagedSchedule): Promise<void> {
  // Compares with the server's time. This comes before the request, so a refused schedule never
  // reaches the school.
  if (checkConditionToUnassign(schedule, await getCurrentServerTimeInMillis()) === CANNOT_UNASSIGN)
    throw toastedFailure('Selected Schedule not deleted as it is already submitted')
  const verdicts = elementsOf(await sendReqToDeleteScheduleIds(schedule), 'DeleteAsset')
  if (!verdicts.length) throw toastedFailure('Cudnt unassign coz no data')
  // Verdicts with S001 count as deleted. If schedule 12 has S001 and 13 has another status, the
  // result is ['12'].
  const deletedIds = verdicts
    .filter(verdict => attributeOf(verdict, 'Status') === 'S001')
    .map(verdict => attributeOf(verdict, 'ScheduleId'))
  if (!deletedIds.includes(schedule.id)) throw toastedFailure('Not able to delete')
  // The removable condition applies to the row as it is now, after the reply. A row that fails it
  // stays, even though the school has confirmed the deletion.
  await deleteRecordsFromTable(schedule.type, sql`ScheduleId in (${deletedIds}) and ${isRemovable(schedule.type)}`)
}

/** Marks that wait on the device count as a submission, because the school would refuse them for a withdrawn schedule. */
function checkConditionToUnassign({ start, submittedCount, hasWaitingMarks }: ManagedSchedule, now: number) {
  // Without a parsed date 0 stands in, so the schedule counts as started and its submissions can
  // block the withdrawal.
  const hasStarted = now >= (parseStoredDate(start) ?? 0)
  // With 3 submissions a started schedule is refused and a future one is not. Waiting marks refuse
  // both.
  return hasWaitingMarks || (hasStarted && Number(submittedCount) > 0) ? CANNOT_UNASSIGN : CAN_UNASSIGN
}

const replyOptions = {
  ...zippedReplyOptions,
  exceptionMessage: NETWORK_IS_NOT_AVAILABLE,
  refusalMessage: SERVER_ERROR,
  downloadMessage: (reason: string) => (reason === NOT_XML ? 'Schedule was not deleted' : downloadFailureText(reason)),
}

async function sendReqToDeleteScheduleIds({ type, id, subject }: ManagedSchedule): Promise<Element> {
  // Uses the schedule's own class section and subject, which may differ from those in the store.
  const course = xml`UserId='${store.get('UserID')}' ClassSectionId='${subject.classSectionId}' SubjectId='${subject.subjectId}'`
  const reply = await sendGeneralWebServiceRequest(
    xml`<DeleteAssets><DeleteAsset Type='${type}' ${course} ScheduleId='${id}'></DeleteAsset></DeleteAssets>`,
  )
  return hndlWSResp(reply, replyOptions)
}
