import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { xml } from '../../base/wire/xml'
import type { Services } from '../../plugin/services'
import { transaction } from '../database/client'
import { sendContentUsage } from '../network/contentUsageUpload'
import { sendOperation } from '../network/transport'

/** Serialises uploads; overlapping ones would send the same records twice. */
let lastUpload = Promise.resolve()

export const UsageTracking: Services['UsageTracking'] = {
  upload: ([userId, organizationId]) => enqueue(() => sendRecords(userId, organizationId)),
  uploadContentUsage: ([userId, classSectionId]) => enqueue(() => sendContentUsage(userId, classSectionId)),
}

function enqueue(upload: () => Promise<void>): Promise<void> {
  const next = lastUpload.then(upload)
  lastUpload = next.catch(() => {})
  return next
}

async function sendRecords(userId: string, organizationId: string): Promise<void> {
  const records = await closedRecords(userId)
  if (!records.length || !navigator.onLine) return
  const usages = records.map(record => usage(record, userId, organizationId))
  const { statusCode } = await sendOperation(xml`<ApplicationUsageTimeHistorys>${usages}</ApplicationUsageTimeHistorys>`)
  if (statusCode === 'S001') await deleteRecords(records)
}

type UsageRecord = Row<'ApplicationUsageTracking'>

async function closedRecords(userId: string): Promise<UsageRecord[]> {
  const [records] = await transaction([sql`select * from ApplicationUsageTracking where UserId = ${userId} and EndDateTime <> ''`])
  return records as UsageRecord[]
}

const usage = ({ ParentId, ModuleId, StartDateTime, EndDateTime }: UsageRecord, userId: string, organizationId: string) => xml`
  <ApplicationUsageTimeHistory userId="${userId}" organizationId="${organizationId}" parentId="${ParentId}" moduleId="${ModuleId}" startDateTime="${StartDateTime}" endDateTime="${EndDateTime}"/>`

/** Deletes only the records that were sent; another may have been closed meanwhile. */
const deleteRecords = (records: readonly UsageRecord[]) =>
  transaction([sql`delete from ApplicationUsageTracking where Id in (${records.map(record => record.Id)})`])
