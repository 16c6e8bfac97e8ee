import { pathToStore } from '../files/devicePath'
import type { Row } from '../schema/schema'
import { type StoredKey, store } from '../store/store'
import { decodeText, StringToASCII } from '../text/text'
import { xml } from '../wire/xml'

/** Asks for a teacher by login name and password, or by id if a partner app has signed the teacher in. */
export const userPackageRequest = (teacher: { loginName: string; password: string } | { userId: string }) => {
  const identity =
    'userId' in teacher
      ? xml`userId="${teacher.userId}"`
      : xml`username="${teacher.loginName}" password="${teacher.password}" schoolcode=""`
  return xml`<users><user ${identity} roleName="Teacher"></user></users>`
}

/** What the school says about a teacher in the package of a sign-in. */
export interface User {
  read(attribute: string): string
  /** Paths of the pictures; empty where there is none. */
  photo: string
  logo: string
}

/** Reads the package whose files were unpacked into `folder`. */
export function userIn(content: ParentNode, folder: string): User | undefined {
  const element = content.querySelector('users user')
  if (!element) return undefined
  const read = (attribute: string) => decodeText(element.getAttribute(attribute) ?? '')
  const pathOf = (picture: string) => picture && pathToStore(folder + picture)
  return { read, photo: pathOf(read('Photo')), logo: pathOf(read('OrganizationLogo')) }
}

/** The columns of the teacher's row that any later package replaces. */
export const detailsOf = ({ read, photo, logo }: User) =>
  ({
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
  }) satisfies Partial<Row<'UserDetails'>>

/** The school's row. A package without a logo leaves the earlier one in the header, so its file has to stay. */
export const organisationOf = ({ read, logo }: User) => ({
  UserID: read('userid'),
  OrganizationId: read('organizationId'),
  OrgLogoPath: logo || store.get('organizationLogoPath') || null,
  AcademicStartDate: read('academicStartDate'),
  AcademicEndDate: read('academicEndDate'),
})

export function storeDetailKeys({ read, photo, logo }: User): void {
  for (const [key, attribute] of detailKeys) store.set(key, read(attribute))
  store.set('userImagePath', photo)
  if (logo) store.set('organizationLogoPath', logo)
}

/** Stored keys that copy an attribute unchanged. */
const detailKeys: readonly [StoredKey, attribute: string][] = [
  ['UserFullName', 'fullName'],
  ['FirstName', 'FirstName'],
  ['LastName', 'LastName'],
  ['Email', 'Email'],
  ['mobilenum', 'mobilenum'],
  ['address', 'address'],
  ['SecurityQuestion', 'SecurityQuestion'],
  ['schoolcode', 'schoolcode'],
  ['Schoolcode', 'schoolcode'],
  ['academicStartDate', 'academicStartDate'],
  ['academicEndDate', 'academicEndDate'],
]
