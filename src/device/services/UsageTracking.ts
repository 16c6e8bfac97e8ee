/*
 * Sends a user's finished usage records to the server and deletes them from the device's table
 * once they are accepted. An upload reads the closed rows, turns each into an XML element and
 * sends them together in one operation, queued under the user's id. Content usage takes another
 * path and is only handed on here.
 */
import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { xml } from '../../base/wire/xml'
import type { Services } from '../../plugin/services'
import { keyedQueue } from '../concurrency/keyedQueue'
import { transaction } from '../database/client'
import { queueContentUsageUpload } from '../network/contentUsageUpload'
import { sendOperation } from '../network/transport'

/** Serialises uploads; overlapping ones would send the same records twice. */
const inTurn = keyedQueue()

export const UsageTracking: Services['UsageTracking'] = {
  upload: ([userId, organizationId]) => inTurn(userId, () => sendRecords(userId, organizationId)),
  uploadContentUsage: ([userId, classSectionId]) => queueContentUsageUpload(userId, classSectionId),
}

async function sendRecords(userId: string, organizationId: string): Promise<void> {
  const records = await closedRecords(userId)
  // Offline, the rows stay in the table, where a later upload finds them again.
  if (!records.length || !navigator.onLine) return
  const usages = records.map(record => usage(record, userId, organizationId))
  const { statusCode } = await sendOperation(xml`<ApplicationUsageTimeHistorys>${usages}</ApplicationUsageTimeHistorys>`)
  // With another status, or if sending throws, the rows are kept and go out again with the next
  // upload.
  if (statusCode === 'S001') await deleteRecords(records)
}

type UsageRecord = Row<'ApplicationUsageTracking'>

async function closedRecords(userId: string): Promise<UsageRecord[]> {
  // Rows whose `EndDateTime` is null are left out too, because in SQL a comparison with null is
  // not true.
  const [records] = await transaction([sql`select * from ApplicationUsageTracking where UserId = ${userId} and EndDateTime <> ''`])
  return records as UsageRecord[]
}

const usage = ({ ParentId, ModuleId, StartDateTime, EndDateTime }: UsageRecord, userId: string, organizationId: string) => xml`
  <ApplicationUsageTimeHistory userId="${userId}" organizationId="${organizationId}" parentId="${ParentId}" moduleId="${ModuleId}" startDateTime="${StartDateTime}" endDateTime="${EndDateTime}"/>`

/** Deletes only the records that were sent; another may have been closed meanwhile. */
const deleteRecords = (records: readonly UsageRecord[]) =>
  transaction([sql`delete from ApplicationUsageTracking where Id in (${records.map(record => record.Id)})`])
