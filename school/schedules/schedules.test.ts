/*
 * Checks schedules on two levels. The first tests send requests to one school in memory as
 * separate visitors, told apart by a random cookie, and read the XML out of the zips that the
 * replies name. They rely on seeded schedules such as 8106 and 8202, so a change to those seeds
 * changes the expected values. The last group calls the schedule store directly and passes in the
 * time instead of waiting for it.
 */
import { BlobReader, TextWriter, ZipReader } from '@zip.js/zip.js'
import { type Element, parseXmlDocument } from 'slimdom'
import { describe, expect, test } from 'vitest'
import { emptyMemory } from '../memory'
import { academicYearAt, DAY, MINUTE, schoolTime } from '../platformTime'
import { openSchool } from '../school'
import { envelope, post } from '../testing'
import { schoolFor } from '../visit'
import { rosterOf } from '../world/find'
import type { Schedule } from '../world/types/scheduleTypes'
import { worldNamed } from '../world/worlds'
import { isPending, stateOf } from './progress'
import { addSchedule, changeEntry, findEntry, schedulesOf, setStudents } from './scheduleStore'

const ADDRESS = 'https://demo.school'
const open = openSchool({ world: 'demo', memory: emptyMemory(), log: expect.unreachable })

function newVisitor() {
  const headers = { Cookie: `school-visitor=${crypto.randomUUID()}` }
  const control = (path: string, value: unknown) =>
    open(new Request(ADDRESS + path, { method: 'POST', headers, body: JSON.stringify(value) }))
  const call = (method: string, parameters?: string) =>
    open(new Request(`${ADDRESS}/ZQpymmobileSecured/QuilnPymMobile.asmx`, post(method, envelope(method, parameters), headers)))

  /** Returns the attributes of every element of this name in the reply's zip. */
  async function ask(operation: string, name: string) {
    const reply = await (await call('GetData', `<tem:XmlInputText><![CDATA[<XmlData>${operation}</XmlData>]]></tem:XmlInputText>`)).text()
    // The reply names the zip with a backslash, while its URL needs a slash. `replace` with a
    // string changes the first one only, which is enough for one folder.
    const path = /<ZipFile>(.*?)</.exec(reply)?.[1]?.replace('\\', '/')
    // Fetched without the cookie: zips are kept for the whole school and found by their path.
    const zip = await (await open(new Request(`${ADDRESS}/ZQ_RootRepository/Ruvo/${path}`))).blob()
    const [file] = await new ZipReader(new BlobReader(zip)).getEntries()
    const text = file && !file.directory ? await file.getData(new TextWriter()) : ''
    return parseXmlDocument(text).getElementsByTagName(name).map(attributesOf)
  }
  const report = (kind: string, name: string) =>
    ask(`<${kind}s><${kind} userid="501" classSectionId="17901" subjectId="1701100" Status="all" DaysCount="0"/></${kind}s>`, name)
  // A seeded entry's id starts with its schedule's id, so 8202 selects all students of that
  // schedule and 820203 just its third.
  const students = async (kind: string, idPrefix: string) =>
    (await report(kind, 'UserDetails')).filter(({ ScheduleUserID }) => ScheduleUserID?.startsWith(idPrefix))
  const edit = (edits: string, section = '17901') =>
    ask(
      `<EditReMarkss><EditReMarks UserId="501" ClassSectionId="${section}" SubjectId="1701100">${edits}</EditReMarks></EditReMarkss>`,
      'EditReMarks',
    )
  return { control, call, report, students, edit }
}

const attributesOf = (element: Element) => Object.fromEntries(element.attributes.map(({ name, value }) => [name, value]))

describe('reports', () => {
  test('an assignment that is over shows every state', async () => {
    const { report, students } = newVisitor()
    const entries = await students('AssignmentReport', '8202')
    // Each text joins `Status` and `ResultStat`: 1P is marked and passed, 2F handed in but
    // unmarked, 3NA rejected, and 4NA not handed in. The seventh is unmarked yet has an extended
    // end, as after a rejection and a new attempt.
    expect(entries.map(({ Status, ResultStat }) => `${Status}${ResultStat}`)).toEqual(['1P', '1P', '2F', '2F', '2F', '3NA', '2F', '4NA'])
    expect(entries.map(({ ExtendedEndDate }) => Boolean(ExtendedEndDate))).toEqual([false, false, false, false, false, true, true, false])
    const schedule = (await report('AssignmentReport', 'AssignmentReport')).find(({ AssignmentId }) => AssignmentId === '8202')
    // Still pending after its end, because four entries are unmarked. Seven of eight have handed
    // in: the rejected student counts, the last doesn't.
    expect(schedule).toMatchObject({ Status: 'Pending', TotNoStuds: '8', SubmittedNoStuds: '7', EndDate: entries[4]?.SubmittedDate })
  })

  test('each attempt at a revision test has its own id, and its student counts once', async () => {
    const { report, students } = newVisitor()
    const attempts = (await students('TestReport', '8106')).filter(({ StudentID }) => StudentID === '1790101')
    expect(attempts.map(({ SubmissionNumber }) => SubmissionNumber)).toEqual(['1', '2', '10'])
    expect(new Set(attempts.map(({ ScheduleUserID }) => ScheduleUserID)).size).toBe(3)
    expect(await report('TestReport', 'TestReport')).toContainEqual(
      expect.objectContaining({ TestId: '8106', AssetSubTypeName: 'RevisionTest', IsEssayType: '0', TotNoStuds: '8' }),
    )
  })
})

describe('EditReMarkss', () => {
  test('changes an entry for its sender alone, and takes missing marks for none', async () => {
    const { edit, students } = newVisitor()
    expect(await edit('<Assignment ScheduleUserId="820203" Marks="17.5">Good</Assignment>')).toEqual([
      { ScheduleUserId: '820203', Status: 'S001', Result: 'P', SubmittedStatus: '1' },
    ])
    // Sends no `Marks`, which removes the 17.5 and makes the entry unmarked again. An XML parser
    // turns a bare line break in an attribute into a space, so the line break expected in
    // `Remarks` also requires the reply to escape it.
    await edit('<Assignment ScheduleUserId="820203">Good &amp;\nneat</Assignment>')
    expect(await students('AssignmentReport', '820203')).toMatchObject([{ MarksSecured: '0.00', Remarks: 'Good &\nneat', Status: '2' }])
    expect(await newVisitor().students('AssignmentReport', '820203')).toMatchObject([{ MarksSecured: '0.00', Status: '2' }])
  })

  test.each([
    ['whom the fault names', '820204', '5'],
    ['with more than the maximum', '820205', '20.01'],
    ['of another section', '820503', '5'],
    ['who is unknown', '1', '5'],
  ])('refuses a student %s, and accepts the next', async (_, id, marks) => {
    const { control, edit, students } = newVisitor()
    await control('/control', [{ fault: 'marksRefused', scheduleUserId: '820204' }])
    const results = await edit(`<Assignment ScheduleUserId="${id}" Marks="${marks}"/><Assignment ScheduleUserId="820203" Marks="2"/>`)
    expect(results).toMatchObject([{ Status: 'E001' }, { Status: 'S001', Result: 'F' }])
    // The slice covers 820203 to 820205: the accepted student is marked, and the other two are
    // still unmarked.
    expect((await students('AssignmentReport', '8202')).slice(2, 5).map(({ Status }) => Status)).toEqual(['1', '2', '2'])
  })
})

test("the control moves its sender's clock on, with the Date header", async () => {
  const hoursAhead = async ({ call }: ReturnType<typeof newVisitor>) =>
    (Date.parse((await call('GET_SERVER_TIME')).headers.get('Date') ?? '') - Date.now()) / (60 * MINUTE)
  const visitor = newVisitor()
  await visitor.control('/clock', { minutes: 60 })
  await visitor.control('/clock', { minutes: 120 })
  // The steps add up: 60 and 120 minutes make 3 hours. One digit of precision allows a difference
  // of 0.05 hours, or 3 minutes, which covers the whole seconds of the header and the time the
  // test takes.
  expect(await hoursAhead(visitor)).toBeCloseTo(3, 1)
  expect(await hoursAhead(newVisitor())).toBeCloseTo(0, 1)
  expect((await visitor.control('/clock', { minutes: -1 })).status).toBe(400)
})

// School time is 5:30 ahead of UTC, so 18:30 UTC is midnight. The two instants are one second
// apart and fall on either side of 1 April, when the academic year changes.
test.each([
  ['2027-03-31T18:29:59Z', '3/31/2027 11:59:59 PM', '2026-2027'],
  ['2027-03-31T18:30:00Z', '4/1/2027 12:00:00 AM', '2027-2028'],
])('%s is %s at the school, in the year %s', (instant, text, year) => {
  expect([schoolTime(Date.parse(instant)), academicYearAt(Date.parse(instant)).name]).toEqual([text, year])
})

describe('a new schedule', () => {
  const world = worldNamed('demo')
  const { students } = rosterOf(world, '17901')

  function assignHomework() {
    const school = schoolFor(new Request(ADDRESS), { world, memory: emptyMemory(), log: expect.unreachable })
    const item = { kind: 'assignment', assetId: '1', title: 'Homework', typeName: 'Home Work', maximum: 10, hasRubrics: false } as const
    const about = { item, teacherId: '501', sectionId: '17901', planId: '1701', start: school.now, end: school.now + DAY }
    return { school, schedule: addSchedule(school, about, [...students, ...students]) }
  }
  const states = ({ item, entries }: Schedule, now: number) => entries.map(entry => stateOf(item, entry, now)).join(' ')

  test('has each student once, and they follow the script', () => {
    const { schedule } = assignHomework()
    expect(states(schedule, schedule.start)).toBe(Array(8).fill('notBegun').join(' '))
    // One minute in, those who hand in have just done so, and the sixth began half a minute ago.
    // The fourth hands in 5 minutes after the end and so changes only in the last check.
    expect(states(schedule, schedule.start + MINUTE)).toBe('unmarked unmarked unmarked notBegun unmarked begun unmarked notBegun')
    expect(states(schedule, schedule.end + DAY)).toBe('unmarked unmarked unmarked unmarked unmarked begun unmarked notBegun')
  })

  test('is pending until its end has passed and all that was handed in is marked', () => {
    const { school, schedule } = assignHomework()
    const isPendingAt = (now: number) => schedulesOf(school).some(each => each.id === schedule.id && isPending(each, now))
    expect(isPendingAt(schedule.end + DAY)).toBe(true)
    // Looks each entry up again, because every change saves a new schedule object; a `FoundEntry`
    // from before would bring back the old entries of the others.
    for (const { id } of schedule.entries) changeEntry(school, findEntry(school, id) ?? expect.unreachable(), { marks: 5 })
    // The end itself still belongs to the period; one millisecond later it is over.
    expect([isPendingAt(schedule.end), isPendingAt(schedule.end + 1)]).toEqual([true, false])
  })

  test('keeps the entries of those who stay, and gives no id twice', () => {
    const { school, schedule } = assignHomework()
    // Dropping the second student discards that entry, so on return a new one is made with a new
    // id. The first must stay the very same object, which is what `toBe` compares.
    const fewer = setStudents(school, schedule, students.slice(0, 1))
    const [stayed, returned] = setStudents(school, fewer, students.slice(0, 2)).entries
    expect(stayed).toBe(schedule.entries[0])
    expect(schedule.entries.map(({ id }) => id)).not.toContain(returned?.id)
  })
})
