import { socketAddress } from '../../base/wire/serverAddress'
import type { NativeCallbacks, SocketMessage } from '../../plugin/callbacks'
import type { ConnectionState } from '../../plugin/socket'
import { callScreenWhenReady } from '../shell/screens'
import { changeIdentity, identity } from './identity'
import { type ReconnectingSocket, reconnectingSocket } from './reconnectingSocket'

/** What the classroom says in answer to the teacher. Everything else it says unasked. */
const ANSWERS = ['RegistrationStatus', 'Status', 'activeUsers']

const SIGN_OF_LIFE = JSON.stringify({ action: 'Status' })

interface Registration {
  businessIdentifier: string
  userId: string
  lessonPlanAssetId: string
  scheduleDetailId: string
}

let connection: ReconnectingSocket | undefined
let registration: Registration | undefined
/** Only the page that opens a period waits for the answer, once. Every other time it would begin the class anew. */
let isRegistrationAwaited = false

/** Connects, and stays so while screens change. Rejects when the first attempt fails; others follow all the same. */
export const enterClassroom = (host: string) =>
  new Promise<void>((resolve, reject) => {
    connection?.close()
    connection = reconnectingSocket(() => addressOf(host), SIGN_OF_LIFE, {
      received,
      changed(state) {
        if (state === 'Connected') resolve()
        if (state === 'Disconnected') reject(new Error('The live classroom cannot be reached.'))
        report('onConnectionStatusReceived', state)
      },
    })
  })

export function leaveClassroom(): void {
  connection?.close()
  connection = undefined
  registration = undefined
}

export const connectionState = (): ConnectionState => connection?.state ?? 'Disconnected'

/** Holds for every connection from now on, also where there is none yet: the classroom forgets a teacher whose connection is lost. */
export function register(teacher: Registration): void {
  registration = teacher
  isRegistrationAwaited = teacher.scheduleDetailId !== ''
  sendRegistration()
}

export function sendMessage(text: string): void {
  if (connection?.send(text)) return
  const reason = 'You are not connected to live class'
  report('onDataError', reason)
  throw new Error(reason)
}

/** The classroom knows the device again by the id that it gave the first time. */
function addressOf(host: string): string {
  const address = new URL(socketAddress(host))
  address.searchParams.set('clientId', identity().clientId)
  return address.href
}

const sendRegistration = () => registration && connection?.send(JSON.stringify({ action: 'register', ...registration }))

function received(text: string): void {
  const message = messageIn(text)
  if (message) take(message)
  else report('onDataError', 'The live classroom sent something that cannot be read.')
}

function take(message: SocketMessage): void {
  const { action, clientId = '' } = message
  if (action === 'connected') {
    changeIdentity({ clientId })
    sendRegistration()
  }
  if (action === 'RegistrationStatus') {
    if (!isRegistrationAwaited) return
    isRegistrationAwaited = false
  }
  report(ANSWERS.includes(action) ? 'onDataSent' : 'onDataReceived', message)
}

function messageIn(text: string): SocketMessage | undefined {
  try {
    const message = JSON.parse(text)
    return typeof message?.action === 'string' ? message : undefined
  } catch {
    return undefined
  }
}

let reported = Promise.resolve()

/** One after the other: a student who left and came back must not end up as gone because the page changed between the two. */
function report<Name extends keyof NativeCallbacks>(name: Name, ...values: Parameters<NativeCallbacks[Name]>): void {
  reported = reported.then(() => callScreenWhenReady(name, ...values))
}
