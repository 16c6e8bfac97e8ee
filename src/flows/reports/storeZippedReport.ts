import type { Sql } from '../../base/sql/sql'
import type { Reply } from '../../base/wire/reply'
import { ExecArrOfQrys } from '../../database/access'
import { isRequestFailure, readZipOf } from '../../webservice/zip'

/**
 * Reads the zip that a reply names, and runs the statements made from it in one transaction. A failure leaves the tables as
 * they were and gives false: the caller draws from them either way.
 */
export async function storeZippedReport(reply: Reply, statementsOf: (content: Element) => Sql[]): Promise<boolean> {
  try {
    await ExecArrOfQrys(statementsOf(await readZipOf(reply)))
    return true
  } catch (error) {
    if (!isRequestFailure(error)) throw error
    return false
  }
}
