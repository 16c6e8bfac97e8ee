/*
 * Turns the text a teacher's device sends into a checked message, or throws a `Refusal` that says
 * what is wrong. Each action has a form, a table of one check per field, put together from the
 * small check builders at the top. Reading goes from parsing to choosing the form to testing the
 * fields, and stops at the first fault.
 */
import { Refusal } from '../Refusal'

export interface Message {
  action: string
  [field: string]: unknown
}

type Check = (value: unknown) => boolean
type Form = Record<string, Check>

const text: Check = value => typeof value === 'string'
const texts = (...names: readonly string[]): Form => Object.fromEntries(names.map(name => [name, text]))
const oneOf =
  (...wanted: readonly unknown[]): Check =>
  value =>
    wanted.includes(value)
/**
 * JSON has no undefined, so this value means that the field is absent; null still goes to the
 * check.
 */
const optional =
  (check: Check): Check =>
  value =>
    value === undefined || check(value)

const period = texts('businessIdentifier', 'lessonPlanAssetId', 'scheduleDetailId', 'clientId')
const lesson = texts(
  ...['startEndTime', 'chapterName', 'LessonPlanAssetName', 'startDate', 'startTime', 'endDate', 'endTime'],
  ...['subjectId', 'SubjectName', 'chapterId', 'planClassId'],
)

/** The form of a message that assigns work: a list of details, and each student's schedule. */
const work = (details: number): Form => ({
  role: oneOf(1),
  businessIdentifier: text,
  value(value) {
    // `Object` turns null or undefined into an empty object, so that destructuring cannot throw;
    // the missing `params` then fails the check. What remains beside `params` is keyed by student
    // id.
    const { params, ...schedules } = Object(value)
    return Array.isArray(params) && params.length === details && Object.values(schedules).every(text)
  },
})

/** The messages that a teacher's device may send, by action. */
const forms: Record<string, Form> = {
  register: texts('businessIdentifier', 'userId', 'lessonPlanAssetId', 'scheduleDetailId'),
  /** A heartbeat. */
  Status: {},
  activeUsers: { userRole: oneOf(1), ...texts('userId', 'clientId', 'businessIdentifier') },
  startSchedule: {
    ...period,
    ...lesson,
    ...texts('teacherId', 'classSecId'),
    studIds: optional(value => Array.isArray(value) && value.every(text)),
  },
  stopSchedule: { ...period, role: oneOf(1, 'T'), scheduleDetailId: optional(text) },
  launchResource: { ...period, ...lesson, ...texts('resourceId', 'StageId'), role: oneOf(1), subAction: oneOf('start') },
  launchClassQuiz: work(18),
  exitClassQuiz: { ...period, role: oneOf(1) },
  shareResource: work(18),
  assignAssests: work(22),
  eyesOnTeacher: { ...texts('businessIdentifier', 'clientId'), role: oneOf('T'), subAction: oneOf('start', 'end') },
}

export function readMessage(text: string): Message {
  const message = parsed(text)
  // `hasOwn` keeps inherited names such as "toString" from passing as actions.
  const form = Object.hasOwn(forms, message.action) && forms[message.action]
  if (!form) throw new Refusal('the action is not known')
  // Joining both sets of keys finds missing fields as well as surplus ones: a field that the form
  // does not list has no check and counts as wrong. The form's own fields are tested first.
  const wrong = Object.keys({ ...form, ...message }).find(name => name !== 'action' && !form[name]?.(message[name]))
  if (wrong) throw new Refusal(`${message.action}: the field ${wrong} is ${wrong in message ? 'wrong' : 'missing'}`)
  return message
}

function parsed(text: string): Message {
  try {
    // Valid JSON such as `null` becomes an object without an action, which is refused later as not
    // known.
    return Object(JSON.parse(text))
  } catch {
    throw new Refusal('this is no JSON')
  }
}
