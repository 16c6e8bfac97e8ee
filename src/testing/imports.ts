import { type Sql, sql } from '../base/sql/sql'
import { readXml } from '../base/wire/xml'
import { selectRecords } from '../database/access'
import { resetDevice, setKeys } from './screen'

/** For `beforeEach`: an empty device with the keys of a signed-in teacher. */
export async function resetForImport(): Promise<void> {
  await resetDevice()
  // The trigger of `failWrites` outlives the emptying of the tables.
  await allowWrites()
  setKeys({ UserID: 501, Schoolcode: 'DEMO' })
}

export const packageOf = (content: string) => readXml(`<ResponseData>${content}</ResponseData>`).documentElement

/** Makes SQLite refuse the writes that the trigger clause describes, such as "insert on Topic". */
export const failWrites = (clause: Sql) =>
  selectRecords(sql`create trigger failing before ${clause} begin select raise(abort, 'refused'); end`)

export const allowWrites = () => selectRecords(sql`drop trigger if exists failing`)
