import { sql } from '../base/sql/sql'
import { attributeOf, elementsOf, xml } from '../base/wire/xml'
import { selectRecords } from '../database/access'
import { fetchSchedules } from '../flows/reports/fetchSchedules'
import { sendGeneralWebServiceRequest } from '../webservice/request'
import { hndlWSResp, zippedReplyOptions } from '../webservice/zip'
import { setKeys } from './screen'
import { signInTeacher } from './teacher'

// The demo school's test 8108 in Science of VII-A has all thirteen types. Ananya (810801) and Rohan are marked; प्रिया (810803)
// is not, nor is Zoya (810807), who has left out the last essay.

/** Signs the teacher in, stores the school's report of that test, and writes the keys that open Zoya's attempt. */
export async function prepareReview(): Promise<void> {
  await signInTeacher()
  setKeys({ UserID: 501, ClassSectionId: 17901, subjectId: 1702100, ScheduleId: 8108, AssetIdForRev: 170201701 })
  setKeys({ ScheduleUserId: 810807, StudentIDForRev: 1790107, StudFullNameForRev: 'Zoya Ansari' })
  await fetchSchedules({ classSectionId: '17901', subjectId: '1702100' }, { extent: 'one', kind: 'test', scheduleId: '8108' })
}

export async function resultOnDevice(scheduleUserId: string) {
  const [row] = await selectRecords(sql`
    select MarksSecured, ResultStat, Remarks, UploadedStatus, RemarksWaiting from TestReportUserDetails where ScheduleUserID = ${scheduleUserId}`)
  return row
}

/** Returns the total and the remarks that the school holds for an attempt. */
export async function resultAtSchool(scheduleUserId: string) {
  const request = xml`<TestReports><TestReport userid="501" classSectionId="17901" subjectId="1702100" Status="all" DaysCount="0"/></TestReports>`
  const content = await hndlWSResp(await sendGeneralWebServiceRequest(request), zippedReplyOptions)
  const entry = elementsOf(content, 'UserDetails').find(element => attributeOf(element, 'ScheduleUserID') === scheduleUserId)
  return { total: Number(entry && attributeOf(entry, 'MarksSecured')), remarks: entry && attributeOf(entry, 'Remarks') }
}
