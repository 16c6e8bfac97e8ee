/*
 * Answers a device that asks for one named item of its teacher's data. After the account has been
 * checked, the name picks a builder from `items`, which returns the tables. The builder runs only
 * if there is news for the device or the teacher has moved; otherwise the reply carries the time
 * and the account version with an empty list of tables.
 */
import { handler, type School } from '../../handler'
import { badgeCountsOf } from '../../notifications/inbox'
import { startOfDay } from '../../platformTime'
import { Refusal } from '../../Refusal'
import { attributes, attributesAndChild } from '../../soap/readers'
import { jsonOrZip, type Reply, status } from '../../soap/replies'
import { anyText, anything, exactly, id, idOrNothing, isoTimeOrNothing, wholeNumberOrNothing } from '../../soap/values'
import { learningTools } from '../../tables/learningTools'
import { findPlan, planContent } from '../../tables/planContent'
import { subjectDetails } from '../../tables/subjectDetails'
import type { Table } from '../../tables/table'
import { periodsBetween } from '../../timetable/periods'
import { teacherOf } from '../../world/find'
import type { Teacher } from '../../world/types/teacherTypes'
import type { World } from '../../world/world'

const reads = attributesAndChild(
  {
    userId: id,
    organizationId: id,
    username: anyText,
    password: anything,
    schoolcode: exactly(''),
    roleName: exactly('Teacher'),
    accountVersion: wholeNumberOrNothing,
  },
  'Item',
  attributes({ name: anyText, planClassId: idOrNothing, time: isoTimeOrNothing }),
)

/**
 * Everything a builder may need; each takes only its part. `now` is ISO text from the system
 * clock, whereas `school.now` is the school's own time as a number.
 */
interface Wanted {
  planClassId: string
  teacher: Teacher
  world: World
  school: School
  now: string
}

/**
 * The keys are compared with the name in the request letter by letter, so their spelling must
 * stay. The record type claims a builder for any name, which is why the handler tests the result
 * of the lookup.
 */
const items: Record<string, (wanted: Wanted) => Table[]> = {
  SUBJECT_DETAILS: ({ teacher, world }) => subjectDetails(teacher, world),
  LEARNING_TOOL: ({ teacher, world, now }) => learningTools(world.learningTools, teacher.id, now),
  CONTANCT_DETAILS: ({ world }) => [contactTable(world)],
  DISCLAIMER: ({ world }) => [disclaimerTable(world)],
  NOTIFICATION_COUNT: ({ teacher, school }) => [notificationTable(school, teacher.id)],
  // Both refusals come before any content is built. They are thrown, unlike the account's
  // refusals, which are returned as replies.
  PLAN({ planClassId, teacher, world, school }) {
    const place = findPlan(world, planClassId)
    if (!place) throw new Refusal('The school has no plan of this id')
    const { name, sections } = place.schoolClass
    // The teacher's sections are held as joined names: section A of class X is looked for as X-A.
    // One section of the class is enough.
    if (!sections.some(section => teacher.sections.includes(`${name}-${section.name}`)))
      throw new Refusal('The teacher does not teach this class')
    const today = startOfDay(school.now)
    // A map keeps the last value set for a key, so the list is reversed before it is filled. If a
    // lesson has periods p1 and p2, p2 is set first and p1 then replaces it.
    const periods = periodsBetween(school, teacher, today, today)
    // A lesson that is due in two sections names the first.
    const periodIds = new Map(periods.reverse().map(({ lessonId, id }) => [lessonId, id]))
    return planContent(world, { ...place, userId: teacher.id, periodIds })
  },
}

/** Unless a visitor has changed the school, its content changes only with the code, which is as old as this module. */
const loadedAt = new Date().toISOString()

/** Counts are always sent, because they change constantly. */
const isNews = (name: string, time: string, { changedAt }: School) => time < loadedAt || time <= changedAt || name === 'NOTIFICATION_COUNT'

/** Returns the rows of one synchronisation item: all of them, or those changed since the given time. */
export default handler({ reads }, ({ child: item, ...asked }, school) => {
  const { world } = school
  const teacher = teacherOf(world, asked.userId)
  // This has to come before the builder is chosen and run, so that a refused account receives no
  // tables.
  const refusal = refusalOf(teacher, asked.password)
  if (refusal) return refusal
  const tablesOf = items[item.name]
  if (!tablesOf) throw new Refusal('The school knows no item of this name')
  const { count, last = '' } = teacher.moves
  // A device that sends no version does not count as moved. With a count of 3, a device that sends
  // 2 gets the tables however recent its time is, together with the last change.
  const hasMoved = asked.accountVersion !== '' && asked.accountVersion !== String(count)
  const now = new Date().toISOString()
  // `isNews` compares times as text, which works as long as they share one ISO format. An empty
  // time sorts before any other, so such a request gets all rows.
  return jsonOrZip({
    time: now,
    accountVersion: String(count),
    change: hasMoved ? last : '',
    tables:
      isNews(item.name, item.time, school) || hasMoved ? tablesOf({ planClassId: item.planClassId, teacher, world, school, now }) : [],
  })
})

/** Checks the account. A partner's teacher has no password to check. */
function refusalOf(teacher: Teacher, password: string): Reply | undefined {
  if (teacher.isDeactivated) return status('E002', 'The account is deactivated')
  // A password that was sent must match the stored one. An empty one passes only for a teacher who
  // is vouched for. Deactivation is tested earlier, so it is reported whatever the password is.
  if (password ? password !== teacher.password : !teacher.isVouchedFor) return status('E003', 'The password has been changed')
}

const contactTable = ({ organisation: { contact } }: World): Table => ({
  name: 'ContactsDetails',
  scope: {},
  rows: [{ Address: contact.address, Email: contact.email, PhoneNumber: contact.phone }],
})

/**
 * There is one row for each subject of each class, so a subject name that several classes share
 * appears once for each of them.
 */
const disclaimerTable = ({ classes }: World): Table => ({
  name: 'ContentDesclaimer',
  scope: {},
  rows: classes.flatMap(schoolClass =>
    schoolClass.subjects.map(({ name }) => ({
      ClassName: schoolClass.name,
      SubjectName: name,
      Description: `The school's own teachers have chosen what there is for ${name}. Some of it comes from others, who keep their rights to it.`,
    })),
  ),
})

/**
 * Without counts the table still goes out with its name and key, but with no rows.
 */
function notificationTable(school: School, userId: string): Table {
  const counts = badgeCountsOf(school, userId)
  return {
    name: 'NotificationCount',
    key: ['UserId'],
    rows: counts ? [{ UserId: userId, NotificationTotalCount: counts.total, NotificationUnReadCount: counts.unread }] : [],
  }
}
