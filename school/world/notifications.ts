/*
 * Composes a teacher's notifications from short drafts. `from` and `system` make the drafts, with
 * and without a sender, and `sent` turns a draft and its place in the list into a full
 * notification with an id and an age. Ages are counted in days and not fixed as dates, so the
 * split at thirty days holds whenever the data is used. `manyNotifications` repeats the recent
 * drafts in turn and spreads them over less than 28 days, whatever the count.
 */
import type { Notification } from './types/notificationTypes'

/**
 * Only these three fields are required. A draft may also set any other field of a notification,
 * and `sent` lets it win over the defaults.
 */
type Draft = Pick<Notification, 'type' | 'title' | 'message'> & Partial<Notification>

const principal = { firstName: 'Lakshmi', lastName: 'Narayan' }
const office = { firstName: 'Joseph', lastName: "D'Silva" }
const colleague = { firstName: 'आरव', lastName: 'जोशी' }

/**
 * `more` comes last, so it can replace even the type: the science fair entry passes type 2 in
 * place of 1.
 */
const from = (sender: Notification['sender'], title: string, message: string, more: Partial<Notification> = {}): Draft => ({
  type: 1,
  sender,
  title,
  message,
  ...more,
})

/**
 * Leaves `sender` out altogether, which is what sets these drafts apart from those of `from`. The
 * type has no default here, so each caller must choose one.
 */
const system = (type: number, title: string, message: string, more: Partial<Notification> = {}): Draft => ({
  type,
  title,
  message,
  ...more,
})

/** A schedule of Mathematics in VII-A, unless another plan is given. */
const about = (assetTypeName: string, scheduleId: string, planId = '1701') => ({
  work: { assetTypeName, scheduleId, planId, subjectId: `${planId}100` },
})

/**
 * Needed because `sent` marks a notification as read unless its draft says otherwise. It is often
 * spread together with `about`, which adds a `work` field: about('Test', '8102') gives plan '1701'
 * and subject '1701100', whereas passing '9901' as the plan gives subject '9901100'.
 */
const UNREAD = { isRead: false }
const URGENT = { isRead: false, isUrgent: true }

/**
 * Used in three places: as the oldest of the recent messages, as the only message of teacher 503,
 * and as the fallback that satisfies the type check in `manyNotifications`.
 */
const welcome = system(12, 'Welcome to Banyan Tree School', 'Your account is ready, and your classes are waiting for you.')

/** Newest first, one a day. */
const recent: readonly Draft[] = [
  from(
    principal,
    "Parents' evening on Friday",
    "<p>We meet the parents of classes VI to VIII at <b>4 PM</b>. Please bring:</p><ul><li>this term's marks</li><li>one piece of each child's work</li><li>the attendance register</li></ul>",
    URGENT,
  ),
  system(30, 'Online class today: Fractions, doubts and questions', 'Your online class with VII-A is about to begin.', UNREAD),
  system(4, 'Test submitted', 'VII-A has handed in <b>Test: Fractions and Decimals</b>.', { ...UNREAD, ...about('Test', '8102') }),
  from(colleague, 'हिंदी कविता पाठ प्रतियोगिता', 'कृपया सोमवार तक अपनी कक्षा से तीन विद्यार्थियों के नाम भेजें।', UNREAD),
  system(2, 'Resource assigned', '<b>Below zero in the mountains</b> is now open to VII-A.', {
    ...UNREAD,
    ...about('ScormResource', '8702'),
  }),
  from(
    office,
    'Our privacy notice has changed',
    'Please read <a href="https://example.org/privacy">the new notice</a> before the month ends.',
    UNREAD,
  ),
  system(5, 'New results in the leaderboard quiz', 'The ranking has changed.', { ...UNREAD, isQuiz: true }),
  from(office, 'The library is closed on Saturday', 'Books that are due can be returned on Monday.'),
  from(principal, 'Science fair: entries by the 15th', 'Each section may enter two projects.', { type: 2 }),
  system(31, 'Online class moved: Our farm friends', 'It now begins at 10 AM.'),
  from(principal, 'Fire drill after the second period', 'Lead your class to the banyan tree, and take the register with you.', URGENT),
  system(3, 'Homework due', "The homework <b>Grandmother's recipe for twelve</b> is due.", { ...UNREAD, ...about('Assignment', '8202') }),
  system(4, 'A leaderboard quiz has begun', 'A leaderboard quiz is open to your students.', { isQuiz: true, ...about('Test', '0') }),
  from(office, 'Bus route 4 leaves ten minutes earlier', 'The road by the lake is being repaired.'),
  system(37, "Reminder: teachers' online meeting", 'We plan the coming term together.'),
  system(7, 'New lessons for Science', 'Synchronise to get the new lessons of class VII.', UNREAD),
  from(colleague, 'Could we swap periods on Thursday?', 'I would take your third period, and you my sixth.'),
  system(40, 'Online class cancelled: Map reading', 'A new date will follow.'),
  from(principal, 'Sports day needs helpers', 'We are looking for four timekeepers.'),
  system(41, 'You are invited: कहानी का समय', 'Class II meets online for a story.'),
  system(42, 'Online class completed: Integers on the number line', 'It has been recorded as held.'),
  system(3, 'Test withdrawn', 'The test <b>Lines and Angles</b> was withdrawn.', about('Test', '8199')),
  system(2, 'Test assigned', 'A test was assigned in a subject that you no longer teach.', about('Test', '8198', '9901')),
  from(
    office,
    'Forwarded: a prize <img src="x" onerror="top.hacked = true"> for your school',
    'If x<y and y>z, do not answer mails like this one.&amp;lt;script&amp;gt;top.hacked = true&amp;lt;/script&amp;gt;<img src="x" onerror="top.hacked = true">',
  ),
  welcome,
]

/** Older than thirty days. */
const older: readonly Draft[] = [
  from(principal, 'Dates of the term tests', 'The timetable hangs in the staff room.', UNREAD),
  from(office, 'New identity cards', 'Please collect yours at the office.'),
  from(principal, 'Thank you for a lovely annual day', 'The children will remember it for a long time.'),
  from(office, 'Please confirm your address', 'We are bringing our records up to date.', UNREAD),
  from(colleague, 'Books for the reading corner', 'Any story books that your class has outgrown are welcome.'),
]

/**
 * The id is the teacher's id and the place counted from 1, padded to three digits: place 0 of
 * teacher 501 gives '501001'. Two notifications of one teacher need different places, or their ids
 * collide. `manyNotifications` starts again at place 0, so its result shares ids with the list
 * below and cannot be joined to it. The draft is spread last and can override `isRead`, and even
 * the id or the age.
 */
const sent = (teacherId: string, place: number, ageInDays: number, draft: Draft): Notification => ({
  id: `${teacherId}${String(place + 1).padStart(3, '0')}`,
  teacherId,
  ageInDays,
  isRead: true,
  ...draft,
})

/**
 * The factor 1.03 puts the 25 recent drafts at 0 to 24.72 days. A list of more than 30 would pass
 * thirty days, as place 30 gives 30.9. The older ones start at 35 days and lie 10.03 apart, ending
 * at 75.12. Their places continue after the recent ones, from 25, which gives '501026' and keeps
 * the ids distinct.
 */
export const notifications: readonly Notification[] = [
  ...recent.map((draft, place) => sent('501', place, place * 1.03, draft)),
  ...older.map((draft, place) => sent('501', recent.length + place, 35 + place * 10.03, draft)),
  sent('503', 0, 0, { ...welcome, ...UNREAD }),
]

/** For the large world: this many notifications of `teacher` within thirty days. */
export const manyNotifications = (count: number): Notification[] =>
  Array.from({ length: count }, (_, place) => sent('501', place, (place * 28) / count, recent[place % recent.length] ?? welcome))
