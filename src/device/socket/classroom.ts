import { NOT_CONNECTED } from '../../base/text/messages'
import { socketAddress } from '../../base/wire/serverAddress'
import type { NativeCallbacks, SocketMessage } from '../../plugin/callbacks'
import type { ConnectionState } from '../../plugin/socket'
import { callScreenWhenReady } from '../shell/screens'
import { type ClassRegistration, storedValue, storeValue } from '../storage/storedValues'
import { changeIdentity, identity } from './identity'
import { type ReconnectingSocket, reconnectingSocket } from './reconnectingSocket'
import { actionOf, dropOvertakenEndings, forgetEnding, keepEnding, unsentEndings } from './unsentEndings'

/** Actions that reply to the teacher's messages. All others are unsolicited. */
const ANSWERS = ['RegistrationStatus', 'Status', 'activeUsers']

const PING = JSON.stringify({ action: 'Status' })

let connection: ReconnectingSocket | undefined
let registration: ClassRegistration | undefined
/** Only the first registration reply reaches the page; those after a reconnect would restart the class. */
let isRegistrationAwaited = false

/** Connects and stays connected across page changes. Rejects if the first attempt fails, but keeps retrying. */
export const enterClassroom = (host: string) =>
  new Promise<void>((resolve, reject) => {
    connection?.close()
    connection = reconnectingSocket(() => addressOf(host), PING, {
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

/** Registers the teacher now and after every reconnect, because the classroom forgets a disconnected teacher. */
export function register(teacher: ClassRegistration): void {
  registration = teacher
  isRegistrationAwaited = teacher.scheduleDetailId !== ''
  sendRegistration()
}

export function sendMessage(text: string): void {
  if (!connection?.send(text)) throw new Error(NOT_CONNECTED)
  dropOvertakenEndings(text)
}

/** Resolves once the classroom has the ending. Otherwise it rejects, and the ending follows the next registration. */
export async function sendEnding(text: string): Promise<void> {
  keepEnding(text)
  if (registration) storeValue('endingsRegistration', registration)
  if (!(await deliverEnding(text))) throw new Error(NOT_CONNECTED)
}

/** A dead line accepts messages for a while, so only an answered ping proves the delivery. */
async function deliverEnding(text: string): Promise<boolean> {
  const isDelivered = !!connection?.send(text) && (await connection.confirm())
  if (isDelivered) forgetEnding(text)
  return isDelivered
}

async function resendEnding(text: string): Promise<void> {
  if (await deliverEnding(text)) report('onEndingSent', actionOf(text))
}

/** Returns the socket URL with the client id, by which the classroom recognises a returning device. */
function addressOf(host: string): string {
  const address = new URL(socketAddress(host))
  address.searchParams.set('clientId', identity().clientId)
  return address.href
}

const sendRegistration = () => registration && connection?.send(JSON.stringify({ action: 'register', ...registration }))

function received(text: string): void {
  const message = parseMessage(text)
  if (message) handleMessage(message)
  else report('onDataError', 'The live classroom sent something that cannot be read.')
}

function handleMessage(message: SocketMessage): void {
  const { action, clientId = '' } = message
  if (action === 'connected') {
    changeIdentity({ clientId })
    // After a restart no page registers before the next class, and locked students cannot wait that long.
    if (unsentEndings().length) registration ??= storedValue('endingsRegistration')
    sendRegistration()
  }
  if (action === 'Status') connection?.pingAnswered()
  if (action === 'RegistrationStatus') {
    if (message.value === 'Accepted') for (const text of unsentEndings()) void resendEnding(text)
    if (!isRegistrationAwaited) return
    isRegistrationAwaited = false
  }
  report(ANSWERS.includes(action) ? 'onDataSent' : 'onDataReceived', message)
}

function parseMessage(text: string): SocketMessage | undefined {
  try {
    const message = JSON.parse(text)
    return typeof message?.action === 'string' ? message : undefined
  } catch {
    return undefined
  }
}

let reported = Promise.resolve()

/** Delivers events to the page in order, so that a page change cannot swap a student's "left" and "rejoined". */
function report<Name extends keyof NativeCallbacks>(name: Name, ...values: Parameters<NativeCallbacks[Name]>): void {
  reported = reported.then(() => callScreenWhenReady(name, ...values))
}
