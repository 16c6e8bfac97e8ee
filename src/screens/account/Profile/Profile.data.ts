/*
 * Reads a teacher's profile from the device's tables and carries changes back to the school and
 * the device. A save goes through withChanges, sendDetails and storeDetails in that order, so the
 * device takes over only what the school has accepted. Question, answer, class and subject names
 * are kept encoded in the tables and are decoded on reading; the answer is encrypted as well.
 */
import { fileAddress, fullPath } from '../../../base/files/devicePath'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { type StoredKey, store } from '../../../base/store/store'
import { ASCIIToString, StringToASCII } from '../../../base/text/text'
import { xml } from '../../../base/wire/xml'
import { selectRecords, updateRecordToTable } from '../../../database/access'
import { encryptSenData, readSecret } from '../../../plugin/encryption'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp } from '../../../webservice/zip'

/** The editable fields of the profile. */
export interface Details {
  firstName: string
  lastName: string
  phone: string
  email: string
  address: string
  question: string
  answer: string
}

/**
 * Ready-made display texts, with several names joined by commas.
 */
export interface Teaching {
  classTeacherOf: string
  classes: string
  subjects: string
}

export interface Profile {
  details: Details
  teaching: Teaching
  /** Address of the picture; empty where there is none. */
  photo: string
  /** The teacher signed in through a partner app, which manages name and password. */
  isFromPartner: boolean
}

export async function profileOf(userId: string): Promise<Profile> {
  // Without a matching row user is undefined, and the details become empty strings instead of
  // failing.
  const [user] = await selectRecords<Row<'UserDetails'>>(sql`select * from UserDetails where UserID = ${userId}`)
  return {
    details: {
      firstName: user?.firstName ?? '',
      lastName: user?.LastName ?? '',
      phone: user?.MobileNo ?? '',
      email: user?.EmailId ?? '',
      address: user?.address ?? '',
      question: ASCIIToString(user?.SecurityQuestion ?? ''),
      answer: ASCIIToString(await readSecret(user?.SecurityAnswer)),
    },
    teaching: await teachingOf(userId),
    photo: hasPhoto(user) ? fileAddress(fullPath(user.UserImagePath)) : '',
    isFromPartner: user?.IsERPLogin === 1,
  }
}

/** The text "null" also means no picture. */
const hasPhoto = (user?: Row<'UserDetails'>): user is Row<'UserDetails'> & { UserImagePath: string } =>
  !!user?.UserImagePath && user.UserImagePath !== 'null'

/**
 * Counts only rows with isUserTaged = 1; distinct lists a subject once even if several rows carry
 * it.
 */
async function teachingOf(userId: string): Promise<Teaching> {
  const sections = await selectRecords<Row<'ClassSection'>>(sql`
    select ClassSectionName, IsClassTeacher from ClassSection where UserID = ${userId} and isUserTaged = 1 order by ClassSectionName`)
  const subjects = await selectRecords<Row<'Subject'>>(sql`
    select distinct subjectname from Subject where UserID = ${userId} and isUserTaged = 1 order by subjectname`)
  const names = (rows: typeof sections) => rows.map(({ ClassSectionName }) => ASCIIToString(ClassSectionName)).join(', ')
  // There are three outcomes: the names of the teacher's own classes, 'NA' if there are sections
  // but none as class teacher, and an empty text if there are no sections.
  return {
    classTeacherOf: names(sections.filter(({ IsClassTeacher }) => IsClassTeacher === 'Y')) || (sections.length ? 'NA' : ''),
    classes: names(sections),
    subjects: subjects.map(({ subjectname }) => ASCIIToString(subjectname)).join(', '),
  }
}

/** Puts into the school's details what the teacher has changed in the form. An answer belongs to its question. */
export function withChanges(school: Details, untouched: Details, entries: Details): Details {
  // The comparison is with what the form held at first, not with the school's details. If the form
  // opened with phone 9800000501 and still holds it while the school now has 98765 00000, the
  // phone counts as unchanged and the school's number survives.
  const changed = (Object.keys(entries) as (keyof Details)[]).filter(name => entries[name] !== untouched[name])
  // The question may have been changed elsewhere in the meantime, and the new answer would then be
  // paired with the wrong one. A question that is listed twice does no harm, as both entries carry
  // the same value.
  if (changed.includes('answer')) changed.push('question')
  return { ...school, ...Object.fromEntries(changed.map(name => [name, entries[name]])) }
}

/**
 * The request has an attribute for each detail, so the caller must pass the complete set and not
 * just the changes.
 */
export async function sendDetails(userId: string, details: Details): Promise<void> {
  const { firstName, lastName, phone, email, address, question, answer } = details
  const request = xml`<UpdateUserDetails><UpdateUserDetail UserId="${userId}" FirstName="${firstName}" LastName="${lastName}" EmailId="${email}" AddressLine1="${address}" AddressLine2="" AddressLine3="" Mobilenum="${phone}" Photo="" SecureAnswer="${answer}" SecureQuestion="${question}"></UpdateUserDetail></UpdateUserDetails>`
  // The content of the reply is not used, but waiting for hndlWSResp lets a refusal reach the
  // caller as an error.
  await hndlWSResp(await sendGeneralWebServiceRequest(request, { isZipRequired: 0 }))
}

/** Stores the details that the school accepted. If the answer cannot be encrypted, it is dropped and asked for again. */
export async function storeDetails(userId: string, details: Details): Promise<void> {
  const { firstName, lastName, phone, email, address, question, answer } = details
  const fullName = `${firstName} ${lastName}`
  // Encoding comes before encryption, the reverse of how profileOf reads the answer. A failed
  // encryption yields an empty list, and the default then writes '' to the column.
  const [protectedAnswer = ''] = await encryptSenData([StringToASCII(answer)]).catch(() => [])
  await updateRecordToTable(
    'UserDetails',
    sql`firstName = ${firstName}, LastName = ${lastName}, UserFullName = ${fullName}, MobileNo = ${phone}, EmailId = ${email},
      address = ${address}, SecurityQuestion = ${StringToASCII(question)}, SecurityAnswer = ${protectedAnswer}`,
    sql`UserID = ${userId}`,
  )
  // The store holds a second copy of these values and must follow the table. It takes the question
  // unencoded, and the answer is left out. If the table update fails, this is not reached and the
  // store keeps its old values.
  const keys: [StoredKey, string][] = [
    ['FirstName', firstName],
    ['LastName', lastName],
    ['UserFullName', fullName],
    ['mobilenum', phone],
    ['Email', email],
    ['address', address],
    ['SecurityQuestion', question],
  ]
  for (const [key, value] of keys) store.set(key, value)
}
