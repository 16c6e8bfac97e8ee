import { pathToStore } from '../../base/files/devicePath'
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
  const user = userIn(content)
  if (await isDeviceOfAnother(user.read('userid'))) throw await alertedFailure('Multiple User login not supported.')
  const credentials = await encryptUserNameAndPassword(user, password)
  await storeRows(user, credentials)
  storeKeys(user, credentials)
}

/** Looks for the row too, because earlier versions could lose the stored id while marks were waiting. */
const isDeviceOfAnother = async (userId: string) =>
  (store.get('UserID') !== '' && store.get('UserID') !== userId) ||
  (await hasRows(sql`UserDetails where UserID <> ${userId} and isUserActive <> ''`))

type User = ReturnType<typeof userIn>

function userIn(content: Element) {
  const element = content.querySelector('users user')
  if (!element) throw toastedFailure(ERROR_LOGIN_FAILED)
  const read = (attribute: string) => element.getAttribute(attribute) ?? ''
  const pathOf = (picture: string) => picture && pathToStore(`${textOf(content, 'ExtractedDirectoryPath')}${picture}`)
  return {
    read,
    photo: pathOf(read('Photo')),
    logo: pathOf(read('OrganizationLogo')),
    // A teacher without a security answer has never completed the password page.
    isPasswordUpdated: read('SecurityAnswer') ? Number.parseInt(read('isFirstTimePasswordUpdated'), 10) || 0 : 0,
  }
}

/** Encrypts login name, password and security answer. The last two are never stored in the clear. */
async function encryptUserNameAndPassword({ read }: User, password: string) {
  const texts = [read('loginName'), password, StringToASCII(read('SecurityAnswer'))]
  const [UserName = '', Password = '', SecurityAnswer = ''] = await encryptSenData(texts).catch(() => {
    throw toastedFailure('Your password could not be protected on this device. Please try again.')
  })
  return { UserName, Password, SecurityAnswer }
}

type Credentials = Awaited<ReturnType<typeof encryptUserNameAndPassword>>

async function storeRows({ read, photo, logo, isPasswordUpdated }: User, credentials: Credentials): Promise<void> {
  const ids = { UserID: read('userid'), OrganizationId: read('organizationId') }
  await writeRowsAndDeleteFiles([
    rowInsertion('UserDetails', {
      ...ids,
      ...credentials,
      UserFullName: read('fullName'),
      firstName: read('FirstName'),
      LastName: read('LastName'),
      EmailId: read('Email'),
      MobileNo: read('mobilenum'),
      address: read('address'),
      SchoolCode: read('schoolcode'),
      SchoolName: read('schoolname'),
      SecurityQuestion: StringToASCII(read('SecurityQuestion')),
      UserImagePath: photo || null,
      Photo: photo,
      OrgLogoPath: logo || null,
      IsFirstTimePasswordUpdated: isPasswordUpdated,
      IsTermsAndConditionsAccepted: Number(store.get('isTermsAndConditionsAccepted')),
      isUserActive: await storedActiveFlag(ids.UserID),
      IsERPLogin: Number(store.get('isERPLogin')),
    }),
    rowInsertion('OganizationDetails', {
      ...ids,
      // A reply without a logo leaves the earlier one in the header, so its file has to stay.
      OrgLogoPath: logo || store.get('organizationLogoPath') || null,
      AcademicStartDate: read('academicStartDate'),
      AcademicEndDate: read('academicEndDate'),
    }),
  ])
}

/** Reads the signed-in flag that the device keeps in the row, so that replacing the row preserves it. */
async function storedActiveFlag(userId: string): Promise<string> {
  const [row] = await selectRecords<Row<'UserDetails'>>(sql`select isUserActive from UserDetails where UserID = ${userId}`)
  return row?.isUserActive ?? ''
}

function storeKeys({ read, photo, logo, isPasswordUpdated }: User, { Password }: Credentials): void {
  for (const [key, attribute] of keysOfUser) store.set(key, read(attribute))
  store.set('Password', Password)
  store.set('ClassSectionName', read('classname').trim() + read('sectionname').trim())
  store.set('userImagePath', photo)
  if (logo) store.set('organizationLogoPath', logo)
  store.set('isFirstTimePasswordUpdated', isPasswordUpdated)
  store.set('isTermsAndConditionsAccepted', store.get('isTermsAndConditionsAccepted') || 0)
}

/** Stored keys that copy an attribute unchanged. Case matters: `userid` and `UserID` are different ids. */
const keysOfUser: readonly [StoredKey, attribute: string][] = [
  ['UserID', 'userid'],
  ['UserName', 'loginName'],
  ['UserFullName', 'fullName'],
  ['FirstName', 'FirstName'],
  ['LastName', 'LastName'],
  ['Email', 'Email'],
  ['mobilenum', 'mobilenum'],
  ['address', 'address'],
  ['SecurityQuestion', 'SecurityQuestion'],
  ['WebUserID', 'UserID'],
  ['ClassId', 'classid'],
  ['classname', 'classname'],
  ['schoolcode', 'schoolcode'],
  ['Schoolcode', 'schoolcode'],
  ['organizationId', 'organizationId'],
  ['academicStartDate', 'academicStartDate'],
  ['academicEndDate', 'academicEndDate'],
  ['allowPasswordChange', 'allowPasswordChange'],
]
