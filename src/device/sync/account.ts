import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import type { ServiceAndUser } from '../../plugin/storedValues'
import { selectRows, transaction } from '../database/client'
import { decryptLocal } from '../secrets/encryption'
import { storedValue } from '../storage/storedValues'

/** The credentials and endpoint for synchronisation requests. */
interface Account extends ServiceAndUser {
  userName: string
  password: string
}

/** Returns the id of the signed-in teacher, if there is one. */
export async function signedInTeacher(): Promise<string | undefined> {
  const [teacher] = await selectRows<{ UserID: string }>(sql`select UserID from UserDetails where isUserActive = '1'`)
  return teacher?.UserID
}

export async function readAccount(): Promise<Account> {
  const service = storedValue('serviceAndUser')
  if (!service || !(await signedInTeacher())) throw new Error('Nobody is signed in.')
  const [rows] = await transaction([sql`select UserName, Password from UserDetails where UserID = ${service.userId}`])
  const [user] = rows as Pick<Row<'UserDetails'>, 'UserName' | 'Password'>[]
  if (!user) throw new Error('The signed-in teacher has no record on this device.')
  const [userName = '', password = ''] = await Promise.all([user.UserName, user.Password].map(text => decryptLocal(text ?? '')))
  return { ...service, userName, password }
}

/** The credentials for a repeated sign-in: the name as the teacher typed it, or her id if a partner app has signed her in. */
export const identityOf = ({ userId, userName, password }: Account) =>
  password ? { loginName: store.get('loginName') || userName, password } : { userId }
