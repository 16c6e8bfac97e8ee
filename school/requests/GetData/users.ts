/*
 * Signs a teacher in, either by login name and password or by id alone, and answers with a zip of
 * personal details, school logo and photo. The form of the request decides which checks apply: the
 * name form compares the password, the id form demands isVouchedFor instead. Both forms end in
 * userPackage.
 */
import { handler } from '../../handler'
import { academicYearAt } from '../../platformTime'
import { session } from '../../session'
import { attributes, child } from '../../soap/readers'
import { status, zip } from '../../soap/replies'
import { anyText, exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { teacherOf } from '../../world/find'
import type { Teacher } from '../../world/types/teacherTypes'
import type { World } from '../../world/world'

const role = { roleName: exactly('Teacher') }
const byName = attributes({ username: anyText, password: anyText, schoolcode: exactly(''), ...role })
const byId = attributes({ userId: id, ...role })
/**
 * The two readers return different shapes, and the handler tells them apart by testing for the
 * keys userId and password. An element that has a userId goes to byId even if it has a username
 * too.
 */
const reads = child('user', element => (element.hasAttribute('userId') ? byId(element) : byName(element)))

export default handler({ reads, isZipRequired: 1 }, (asked, school) => {
  const { world, now } = school
  const teacher = 'userId' in asked ? teacherOf(world, asked.userId) : world.teachers.find(({ loginName }) => loginName === asked.username)
  // Holds for both forms and comes before the password check, so a deactivated teacher gets E002
  // even with the right password.
  if (!teacher || teacher.isDeactivated) return status('E002', 'No active teacher has this name')
  if ('password' in asked && asked.password !== teacher.password) return status('E003', 'The password is wrong')
  if ('userId' in asked && !teacher.isVouchedFor) return status('E002', 'Nobody vouches for this teacher')
  // Must stay below the checks above, so that a failed sign-in leaves the session as it was.
  session(school).isOver = false
  return userPackage(teacher, world, now)
})

/**
 * Vite bundles the raw SVG text under its relative path. pictureOf has to build exactly the same
 * path, and it returns undefined when no picture has the name.
 */
const pictures = import.meta.glob<string>('../../pictures/*.svg', { eager: true, query: '?raw', import: 'default' })
const pictureOf = (name: string) => pictures[`../../pictures/${name}.svg`]

/** Builds the user's details with photo and logo. New teachers have no photo. */
function userPackage(teacher: Teacher, { organisation, classes }: World, now: number) {
  const academicYear = academicYearAt(now)
  // The hyphen keeps a class from matching a longer class name: 'IX-A' starts with 'IX-' but not
  // with 'I-'. The section name in the reply is the part after the last hyphen, here 'A'.
  const ledClass = classes.find(({ name }) => teacher.classTeacherOf?.startsWith(`${name}-`))
  const photo = pictureOf(teacher.loginName)
  const user = xml`
    <user
      userid="${teacher.id}"
      UserID="${teacher.webId}"
      loginName="${teacher.loginName}"
      fullName="${teacher.firstName} ${teacher.lastName}"
      FirstName="${teacher.firstName}"
      LastName="${teacher.lastName}"
      mobilenum="${teacher.mobile}"
      Email="${teacher.email}"
      address="${teacher.address}"
      classid="${ledClass?.id ?? ''}"
      classname="${ledClass?.name ?? ''}"
      sectionname="${teacher.classTeacherOf?.split('-').at(-1) ?? ''}"
      SecurityQuestion="${teacher.security?.question ?? ''}"
      SecurityAnswer="${teacher.security?.answer ?? ''}"
      isFirstTimePasswordUpdated="${teacher.security ? 1 : 0}"
      allowPasswordChange="true"
      Photo="${photo ? '/photo.svg' : ''}"
      OrganizationLogo="/logo.svg"
      organizationId="${organisation.id}"
      schoolcode="${organisation.code}"
      schoolname="${organisation.name}"
      academicStartDate="${academicYear.start}"
      academicEndDate="${academicYear.end}"
    />`
  // The photo file is added under the same condition that fills the Photo attribute, so the two
  // agree. The logo file is added in any case, with empty content if there is no such picture.
  return zip(xml`<users>${user}</users>`, { 'logo.svg': pictureOf('school') ?? '', ...(photo && { 'photo.svg': photo }) })
}
