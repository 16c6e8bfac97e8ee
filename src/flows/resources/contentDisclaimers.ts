import { sql } from '../../base/sql/sql'
import { selectRecords } from '../../database/access'

export const checkIfContentDisclaimersExist = async () => (await selectRecords(sql`select 1 from ContentDesclaimer limit 1`)).length > 0
