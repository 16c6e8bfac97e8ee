// Marking the lesson plans of a slot complete.
import { sql } from '../../base/sql/sql'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { updateRecordToTable } from '../../database/access'
import { busy, busyWithHeaderLocked } from '../../frame/lifecycle/busy'
import { CustomMessage } from '../../plugin/toast'
import { type CompletionOptions, completionDialog } from '../../ui/liveClass/completionDialog'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, isRequestFailure } from '../../webservice/zip'
import { fecthtimeTableSchedules } from './slot'

interface Options extends CompletionOptions {
  /** Tells the teacher to tick a plan. The dialog opens again afterwards. */
  nothingTicked(): unknown
}

/**
 * Offers the slot's unmarked plans for marking. Returns 'marked' if the ticked ones are marked or none was left to offer,
 * 'skipped' if the teacher leaves without marking, and 'stay' after a failure or if the dialog was closed.
 */
export async function offerCompletion(options: Options): Promise<'marked' | 'skipped' | 'stay'> {
  // A second tap on "Exit" must not end the wait for the question.
  const unmarked = (await busyWithHeaderLocked(fecthtimeTableSchedules)).filter(({ IsMarked }) => IsMarked !== 'True')
  if (!unmarked.length) return 'marked'
  const plans = unmarked.map(period => ({ id: period.ScheduleUserID, name: period.LessonPlanAssetName }))
  const answer = await completionDialog(plans, options)
  if (answer === 'closed') return 'stay'
  if (answer === 'leave') return 'skipped'
  if (answer.ticked.length) return (await busy(() => markPeriods(answer.ticked))) ? 'marked' : 'stay'
  await options.nothingTicked()
  return offerCompletion(options)
}

/** Stores every mark that the school confirms, and returns whether it confirmed all. */
async function markPeriods(ids: readonly string[]): Promise<boolean> {
  const marked = await sendWSForMarkAsComplete(ids)
  await updateRecordToTable('TimeTableSchedules', sql`IsMarked = 'True'`, sql`ScheduleUserID in (${marked})`)
  const missing = ids.filter(id => !marked.includes(id)).length
  if (missing) CustomMessage(`${missing} of ${ids.length} lesson plan(s) could not be marked as complete. Please try again.`)
  return !missing
}

/** Marks a single resource of a period complete. Not used by the app. */
export async function markResourceComplete(scheduleUserId: string): Promise<void> {
  const marked = await sendWSForMarkAsComplete([scheduleUserId])
  await updateRecordToTable('LessonResources', sql`MarkAsCompleteBit = 'True'`, sql`scheduleUserId in (${marked})`)
}

/** Returns the `ScheduleUserID`s that the school has marked; none after a failure. */
async function sendWSForMarkAsComplete(ids: readonly string[]): Promise<string[]> {
  const assets = ids.map(id => xml`<Asset ScheduleUserID="${id}" IsMark="1"/>`)
  try {
    const reply = await sendGeneralWebServiceRequest(xml`<MarkAsCompleted>${assets}</MarkAsCompleted>`)
    const content = await hndlWSResp(reply, { isAlwaysZip: !!reply.zipFile })
    const confirmed = elementsOf(content, 'Asset').filter(asset => attributeOf(asset, 'Status') === 'MA001')
    return confirmed.map(asset => attributeOf(asset, 'ScheduleUserId'))
  } catch (error) {
    if (isRequestFailure(error)) return []
    throw error
  }
}
