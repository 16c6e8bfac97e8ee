/*
 * Runs the same classroom conversations against each server in `servers`, over real HTTP and
 * WebSocket connections. A test sets who is online by POST, then speaks as a teacher's device and
 * checks the replies in the order they arrive. The tests of one server share its state, so each
 * sets up or avoids what it depends on.
 */
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { servers } from '../testServers'

const identity = { businessIdentifier: 'VII-A', lessonPlanAssetId: '1701', scheduleDetailId: '88', clientId: 'tablet' }
const lesson = Object.fromEntries(
  ['startEndTime', 'chapterName', 'LessonPlanAssetName', 'startDate', 'startTime', 'endDate', 'endTime']
    .concat(['subjectId', 'SubjectName', 'chapterId', 'planClassId', 'teacherId', 'classSecId'])
    .map(field => [field, '']),
)

describe.each(servers)('in the %s server', (_, start) => {
  let server: Awaited<ReturnType<typeof start>>
  let address = ''

  beforeAll(async () => {
    server = await start()
    address = server.address
  })
  afterAll(() => server.close())

  const post = (path: string, body: unknown) => fetch(address + path, { method: 'POST', body: JSON.stringify(body) })

  /** Connects as a teacher's device and queues the messages that it receives. */
  function enter() {
    // Replacing the first "http" also turns "https" into "wss".
    const socket = new WebSocket(`${address.replace('http', 'ws')}classroom?clientId=tablet`)
    const heard: unknown[] = []
    // Holds the resolvers of `hears` calls that came before their message.
    const waiting: (() => void)[] = []
    socket.on('message', data => {
      heard.push(JSON.parse(String(data)))
      waiting.shift()?.()
    })
    return {
      say: (message: object) => socket.send(JSON.stringify(message)),
      async hears() {
        // The listener queues a message before it wakes a waiter, so `shift` finds one here.
        if (!heard.length) await new Promise<void>(resolve => waiting.push(resolve))
        return heard.shift()
      },
    }
  }

  test('students take part while they are online', async () => {
    await post('classroom', ['1790101', '1790102', '1790201'])
    const { say, hears } = enter()
    expect(await hears()).toMatchObject({ action: 'connected', clientId: 'tablet' })

    // `JSON.stringify` drops an undefined field; register has no `clientId` in its form and would
    // be refused with one.
    say({ action: 'register', ...identity, clientId: undefined, userId: '501' })
    expect(await hears()).toEqual({ action: 'RegistrationStatus', value: 'Accepted' })

    // Three students change, but 1790201 and 1790202 belong to another section, so this device
    // hears only of 1790101.
    await post('classroom', ['1790102', '1790202'])
    expect(await hears()).toEqual({ action: 'disconnected', value: '1790101' })

    say({ action: 'startSchedule', ...identity, ...lesson })
    expect(await hears()).toEqual({ action: 'resourceDownloaded', value: ['1790102'] })
  })

  test.each([
    [{ action: 'startLesson' }, 'the action is not known'],
    [{ action: 'startSchedule', ...lesson, ...identity, planClassId: 17 }, 'startSchedule: the field planClassId is wrong'],
    [{ action: 'stopSchedule', ...identity }, 'stopSchedule: the field role is missing'],
    [
      { action: 'eyesOnTeacher', role: 'T', businessIdentifier: '', clientId: '', subAction: 'stop' },
      'eyesOnTeacher: the field subAction is wrong',
    ],
  ])('refuses %j', async (message, reason) => {
    const { say, hears } = enter()
    await hears()
    say(message)
    // A refusal sends nothing back. The heartbeat's reply, arriving next, proves that the
    // connection survived and that the refusal is already logged.
    say({ action: 'Status' })
    expect(await hears()).toEqual({ action: 'Status' })
    expect(await (await fetch(`${address}log`)).text()).toContain(`The classroom refuses a message: ${reason}`)
  })
})
