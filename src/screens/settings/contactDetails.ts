import type { Row } from '../../base/schema/schema'
import { readSettings } from '../../base/settings/settings'
import { sql } from '../../base/sql/sql'
import { selectRecords } from '../../database/access'

export type ContactDetails = Row<'ContactsDetails'>

/** Returns the support contacts of the settings. The texts are empty if the school has set none. */
export function supportDetails(): ContactDetails {
  const { supportAddress, supportEmail, supportPhone } = readSettings()
  return { Address: supportAddress.replaceAll('\n', '<br>'), Email: supportEmail, PhoneNumber: supportPhone }
}

/** Returns the contact details that the platform has sent, with the support's for each that it left out. */
export async function readContactDetails(): Promise<ContactDetails> {
  const [sent] = await selectRecords<ContactDetails>(sql`select Address, Email, PhoneNumber from ContactsDetails order by rowid limit 1`)
  const support = supportDetails()
  return {
    Address: sent?.Address || support.Address,
    Email: sent?.Email || support.Email,
    PhoneNumber: sent?.PhoneNumber || support.PhoneNumber,
  }
}

export const hasAnyDetail = (details: ContactDetails) => Object.values(details).some(Boolean)
