import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { xml } from '../../base/wire/xml'
import { keyedQueue } from '../concurrency/keyedQueue'
import { transaction } from '../database/client'
import { signedInTeacher } from '../sync/account'
import { sendOperation } from './transport'

/** A usage record with the names that the request needs. They are all null if its resource is unknown. */
type Usage = Row<'ContentUsageTracking'> &
  Pick<Row<'UserDetails'>, 'OrganizationId' | 'SchoolName'> &
  Pick<Row<'ClassSection'>, 'ClassId' | 'ClassName' | 'SectionId' | 'SectionName'> &
  Pick<Row<'Subject'>, 'subjectid' | 'subjectname'> &
  Pick<Row<'LessonResources'>, 'resname' | `Asset${'Type' | 'SubType'}${'Id' | 'Name'}`>

interface Interval {
  trackingStartTime: string
  trackingEndTime?: string
}

/** Overlapping uploads would send the same records twice. */
const inTurn = keyedQueue()

export const queueContentUsageUpload = (userId: string, classSectionId: string) =>
  inTurn(userId, () => sendContentUsage(userId, classSectionId))

/** Sends the usage that the signed-in teacher has recorded without a network. Never rejects. */
export async function uploadWaitingContentUsage(): Promise<void> {
  try {
    const userId = await signedInTeacher()
    if (userId) await queueContentUsageUpload(userId, store.get('ClassSectionId'))
  } catch (error) {
    console.warn('Content usage was not sent.', error)
  }
}

/** Sends the teacher's content usage and deletes it on success, together with the records that match no resource. */
async function sendContentUsage(userId: string, classSectionId: string): Promise<void> {
  if (!navigator.onLine) return
  const records = await selectUsage(userId, classSectionId)
  const histories = records
    .filter(({ ClassId }) => ClassId !== null)
    .flatMap(record => intervalsOf(record).map(interval => history(record, interval)))
  if (!histories.length) return
  const { statusCode } = await sendOperation(xml`<ContentUsageTimeHistorys>${histories}</ContentUsageTimeHistorys>`)
  if (statusCode === 'S001') await transaction([sql`delete from ContentUsageTracking where Id in (${records.map(({ Id }) => Id)})`])
}

/**
 * Returns each record once: with the selected class section if that has the subject, else with the first that has. The
 * record of a book that is still open is marked "Update" and waits for its end.
 */
async function selectUsage(userId: string, classSectionId: string): Promise<Usage[]> {
  const [records] = await transaction([
    sql`
    select * from (
      select t.*, u.OrganizationId, u.SchoolName, c.ClassId, c.ClassName, c.SectionId, c.SectionName, s.subjectid, s.subjectname,
        r.resname, r.AssetTypeId, r.AssetTypeName, r.AssetSubTypeId, r.AssetSubTypeName,
        row_number() over (partition by t.Id order by c.ID is null, c.ClassSectionID <> ${classSectionId}, c.orderId, c.ID) as preference
      from ContentUsageTracking t
        join UserDetails u on u.UserID = ${userId}
        left join LessonResources r on r.assetId = t.assetID and r.scheduleUserId = t.scheduleUserID and r.UserId = t.UserID
        left join Subject s on s.planclasid = r.PlanClassId and s.UserID = t.UserID
        left join ClassSection c on c.ClassSectionID = s.ClassSectionID and c.UserID = t.UserID
      where t.UserID = ${userId} and t.trackedTime not like '%Update%')
    where preference = 1 order by Id`,
  ])
  return records as Usage[]
}

/** An unreadable record has no intervals, so that it does not hold back the others. */
function intervalsOf({ trackedTime }: Usage): Interval[] {
  try {
    return JSON.parse(trackedTime ?? '').filter((interval: Partial<Interval>) => typeof interval.trackingStartTime === 'string')
  } catch {
    return []
  }
}

const history = (usage: Usage, { trackingStartTime, trackingEndTime = '' }: Interval) => xml`
  <ContentUsageTimeHistory userId="${usage.UserID}" organizationId="${usage.OrganizationId}" scheduledUserID="${usage.scheduleUserID}"
    assetId="${usage.assetID}" classId="${usage.ClassId}" sectionId="${usage.SectionId}" subjectId="${usage.subjectid}"
    startDateTime="${trackingStartTime}" endDateTime="${trackingEndTime}" assetName="${ASCIIToString(usage.resname)}"
    organizationName="${usage.SchoolName}" className="${ASCIIToString(usage.ClassName)}" subjectName="${ASCIIToString(usage.subjectname)}"
    sectionName="${ASCIIToString(usage.SectionName)}" sessionId="0" assetSubTypeId="${usage.AssetSubTypeId}" assetTypeName="${usage.AssetTypeName}"
    assetTypeId="${usage.AssetTypeId}" assetSubTypeName="${usage.AssetSubTypeName}" type="3"/>`
