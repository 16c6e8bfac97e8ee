import { detailsOf, organisationOf, storeDetailKeys, type User, userIn } from '../../base/packages/userPackage'
import type { Row } from '../../base/schema/schema'
import { rowInsertion } from '../../base/sql/insertion'
import { sql } from '../../base/sql/sql'
import { type StoredKey, store } from '../../base/store/store'
import { ERROR_LOGIN_FAILED } from '../../base/text/messages'
import { StringToASCII } from '../../base/text/text'
import { textOf } from '../../base/wire/xml'
import { hasRows, selectRecords } from '../../database/access'
import { alertedFailure } from '../../plugin/dialogs'
import { encryptSenData } from '../../plugin/encryption'
import { toastedFailure } from '../../plugin/toast'
import { writeRowsAndDeleteFiles } from '../../webservice/replyFiles'

/** How `hndlWSResp` fetches the reply to a sign-in, which brings the teacher's photo and the school's logo. */
export const userPackageOptions = { isAlwaysZip: true, keepFilesFor: 'UserDetails' } as const

/**
 * Stores the teacher from the sign-in package; an installation serves only one teacher. Rows are written before keys,
 * because a stored id without its row would lock out every other teacher.
 */
export async function readXmlFileData(content: Element, password: string): Promise<void> {
  const user = userIn(content, textOf(content, 'ExtractedDirectoryPath'))
  if (!user) throw toastedFailure(ERROR_LOGIN_FAILED)
  if (await isDeviceOfAnother(user.read('userid'))) throw await alertedFailure('Multiple User login not supported.')
  const credentials = await encryptUserNameAndPassword(user, password)
  await storeRows(user, credentials)
  storeKeys(user, credentials)
}

/** Looks for the row too, because earlier versions could lose the stored id while marks were waiting. */
const isDeviceOfAnother = async (userId: string) =>
  (store.get('UserID') !== '' && store.get('UserID') !== userId) ||
  (await hasRows(sql`UserDetails where UserID <> ${userId} and isUserActive <> ''`))

/** A teacher without a security answer has never completed the password page. */
const isPasswordUpdated = ({ read }: User) => (read('SecurityAnswer') ? Number.parseInt(read('isFirstTimePasswordUpdated'), 10) || 0 : 0)

/** Encrypts login name, password and security answer. The last two are never stored in the clear. */
async function encryptUserNameAndPassword({ read }: User, password: string) {
  const texts = [read('loginName'), password, StringToASCII(read('SecurityAnswer'))]
  const [UserName = '', Password = '', SecurityAnswer = ''] = await encryptSenData(texts).catch(() => {
    throw toastedFailure('Your password could not be protected on this device. Please try again.')
  })
  return { UserName, Password, SecurityAnswer }
}

type Credentials = Awaited<ReturnType<typeof encryptUserNameAndPassword>>

async function storeRows(user: User, credentials: Credentials): Promise<void> {
  const organisation = organisationOf(user)
  const { UserID, OrganizationId } = organisation
  await writeRowsAndDeleteFiles([
    rowInsertion('UserDetails', {
      UserID,
      OrganizationId,
      ...credentials,
      ...detailsOf(user),
      IsFirstTimePasswordUpdated: isPasswordUpdated(user),
      IsTermsAndConditionsAccepted: Number(store.get('isTermsAndConditionsAccepted')),
      isUserActive: await storedActiveFlag(UserID),
      IsERPLogin: Number(store.get('isERPLogin')),
    }),
    rowInsertion('OganizationDetails', organisation),
  ])
}

/** Reads the signed-in flag that the device keeps in the row, so that replacing the row preserves it. */
async function storedActiveFlag(userId: string): Promise<string> {
  const [row] = await selectRecords<Row<'UserDetails'>>(sql`select isUserActive from UserDetails where UserID = ${userId}`)
  return row?.isUserActive ?? ''
}

function storeKeys(user: User, { Password }: Credentials): void {
  const { read } = user
  for (const [key, attribute] of keysOfSignIn) store.set(key, read(attribute))
  storeDetailKeys(user)
  store.set('Password', Password)
  store.set('ClassSectionName', read('classname').trim() + read('sectionname').trim())
  store.set('isFirstTimePasswordUpdated', isPasswordUpdated(user))
  store.set('isTermsAndConditionsAccepted', store.get('isTermsAndConditionsAccepted') || 0)
}

/** Keys that only a sign-in writes. Pages use some of them for the teacher's choices. Case matters: `userid` and `UserID` are different ids. */
const keysOfSignIn: readonly [StoredKey, attribute: string][] = [
  ['UserID', 'userid'],
  ['UserName', 'loginName'],
  ['WebUserID', 'UserID'],
  ['ClassId', 'classid'],
  ['classname', 'classname'],
  ['organizationId', 'organizationId'],
  ['allowPasswordChange', 'allowPasswordChange'],
]
