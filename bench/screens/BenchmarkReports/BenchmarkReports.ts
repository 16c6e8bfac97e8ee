/*
 * Times how long a large report reply takes to be parsed and stored. The reply is fetched once
 * while the page gets ready and kept as text, so each call starts from the same content without
 * the network. The number of stored rows is checked after the clock has stopped.
 */
import { reportRequest } from '../../../src/base/marks/reportRequests'
import { sql } from '../../../src/base/sql/sql'
import { readXml } from '../../../src/base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../../src/database/access'
import { storeReportReply } from '../../../src/flows/reports/storeReportReply'
import { page } from '../../../src/frame/lifecycle/page'
import { sendGeneralWebServiceRequest } from '../../../src/webservice/request'
import { hndlWSResp, zippedReplyOptions } from '../../../src/webservice/zip'

declare global {
  interface Window {
    /** Stores the reply, into empty tables or over the last one, and returns the time from its text to the commit. */
    storeReports(isFirstTime: boolean): Promise<number>
  }
}

/** Mathematics of VII-A in the large world. */
const course = { userId: '501', classSectionId: '17901', subjectId: '1703100' }
const wanted = { extent: 'all', kind: 'test' } as const
const STUDENT_ROWS = 150 * 40

page('BenchmarkReports', {
  async ready() {
    const content = await hndlWSResp(await sendGeneralWebServiceRequest(reportRequest(course, wanted)), zippedReplyOptions)
    const text = new XMLSerializer().serializeToString(content)
    window.storeReports = isFirstTime => timeToStore(text, isFirstTime)
  },
})

async function timeToStore(text: string, isFirstTime: boolean): Promise<number> {
  // Both tables are emptied outside the measured time; otherwise the reply is stored over the rows
  // already there.
  if (isFirstTime) await ExecArrOfQrys([sql`delete from Test`, sql`delete from TestReportUserDetails`])
  const begun = performance.now()
  await storeReportReply(readXml(text).documentElement, course, wanted)
  const time = performance.now() - begun
  const [stored] = await selectRecords(sql`select count(*) as count from TestReportUserDetails`)
  // The expected number is 6000 for a repeated store as well, so a run that loses or doubles rows
  // fails instead of giving a time.
  if (stored?.count !== STUDENT_ROWS) throw new Error(`${stored?.count} students were stored, not ${STUDENT_ROWS}.`)
  return time
}
