import { type ClassPeriod, hasPartsToEnd, startedClasses } from '../../base/liveClass/startedClasses'
import { store } from '../../base/store/store'
import { NOT_CONNECTED } from '../../base/text/messages'
import { endsWithin } from '../../base/time/endsWithin'
import { socketAddress } from '../../base/wire/serverAddress'
import type { NativeCallbacks, SocketMessage } from '../../plugin/callbacks'
import type { ConnectionState } from '../../plugin/socket'
import { refreshClock } from '../network/refreshClock'
import { callScreenWhenReady } from '../shell/screens'
import { adoptEarlierRecords } from './earlierRecords'
import { type Ending, forgetEnding, isTooLate, owedEndings, recordEnding, recordEndOfAll, recordStart } from './endings'
import { changeIdentity, identity } from './identity'
import { type ReconnectingSocket, reconnectingSocket } from './reconnectingSocket'

/** Actions that reply to the teacher's messages. All others are unsolicited. */
const ANSWERS = ['RegistrationStatus', 'Status', 'activeUsers']

const PING = JSON.stringify({ action: 'Status' })

const CLOCK_TIMEOUT_MS = 5000

/** The class for which the teacher is registered with the live classroom. */
interface ClassRegistration extends ClassPeriod {
  userId: string
}

let connection: ReconnectingSocket | undefined
let registration: ClassRegistration | undefined
/** Whether the classroom has accepted the registration on this connection. */
let isRegistered = false
/** Whether the school's clock has been read on this connection. It says which classes are over, and the device's own may be wrong. */
let isClockRead = false
/** How many deliveries of endings wait for their answer. */
let deliveries = 0
/** Only the first registration reply reaches the page; those after a reconnect would restart the class. */
let isRegistrationAwaited = false

/** Connects and stays connected across page changes. Rejects if the first attempt fails, but keeps retrying. */
export const enterClassroom = (host: string) =>
  new Promise<void>((resolve, reject) => {
    adoptEarlierRecords()
    connection?.close()
    connection = reconnectingSocket(() => addressOf(host), PING, {
      received,
      // A class that was started is to end at its bell, which the device notices at the pings.
      isInUse: () => startedClasses().some(hasPartsToEnd),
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

/**
 * Ends what runs on the students' devices, which nobody could do after the sign-out. What does not arrive is sent after the next
 * sign-in.
 */
export function signOutOfClassroom(): void {
  recordEndOfAll()
  for (const { text } of owedEndings()) connection?.send(text)
  leaveClassroom()
}

export const connectionState = (): ConnectionState => connection?.state ?? 'Disconnected'

export const retryConnection = () => connection?.retryNow()

/** Registers the teacher now and after every reconnect, because the classroom forgets a disconnected teacher. */
export function register(teacher: ClassRegistration): void {
  // A teacher who leads no class signs in without a channel. The classroom refuses that, and late endings would wait for ever.
  registration = teacher.businessIdentifier ? teacher : undefined
  isRegistrationAwaited = teacher.scheduleDetailId !== ''
  sendRegistration()
}

export function sendMessage(text: string): void {
  if (!connection?.send(text)) throw new Error(NOT_CONNECTED)
  recordStart(text)
}

/**
 * Resolves once the classroom has the ending, or with false if it is too late to send it. Otherwise it rejects, and the ending is sent
 * later.
 */
export async function sendEnding(text: string): Promise<boolean> {
  const ending = recordEnding(text)
  if (isTooLate(ending)) {
    forgetEnding(ending)
    return false
  }
  if (!(await deliver([ending]))) throw new Error(NOT_CONNECTED)
  return true
}

/** A dead line accepts messages for a while, so only an answered ping proves the delivery. */
async function deliver(endings: readonly Ending[]): Promise<boolean> {
  deliveries++
  const isDelivered = endings.every(({ text }) => connection?.send(text)) && !!(await connection?.confirm())
  deliveries--
  if (isDelivered) endings.forEach(forgetEnding)
  return isDelivered
}

/** Runs at every message, and so at least at every ping: that is how the device notices the end of a period. */
async function deliverOwedEndings(): Promise<void> {
  if (deliveries || !isClockRead || connectionState() !== 'Connected') return
  const endings = owedEndings()
  const [first] = endings
  if (!first) return
  if (!registration) {
    // After a restart no page registers before the next class, and locked students cannot wait that long.
    const { businessIdentifier, lessonPlanAssetId, scheduleDetailId } = first.period
    registration = { businessIdentifier, userId: store.get('UserID'), lessonPlanAssetId, scheduleDetailId }
    sendRegistration()
  } else if (isRegistered && (await deliver(endings))) for (const { action } of endings) report('onEndingSent', action)
}

async function readClock(): Promise<void> {
  isClockRead = false
  await endsWithin(CLOCK_TIMEOUT_MS, refreshClock())
  isClockRead = true
  await deliverOwedEndings()
}

/** Returns the socket URL with the client id, by which the classroom recognises a returning device. */
function addressOf(host: string): string {
  const address = new URL(socketAddress(host))
  address.searchParams.set('clientId', identity().clientId)
  return address.href
}

/** At the first sign-in on iOS, the client id that stands for the teacher is known only now. */
const sendRegistration = () =>
  registration &&
  connection?.send(JSON.stringify({ action: 'register', ...registration, userId: registration.userId || identity().clientId }))

function received(text: string): void {
  const message = parseMessage(text)
  if (message) handleMessage(message)
  else report('onDataError', 'The live classroom sent something that cannot be read.')
}

function handleMessage(message: SocketMessage): void {
  const { action, clientId = '' } = message
  if (action === 'connected') {
    changeIdentity({ clientId })
    isRegistered = false
    sendRegistration()
    void readClock()
  }
  if (action === 'RegistrationStatus') isRegistered = message.value === 'Accepted'
  const isOwnPing = action === 'Status' && connection?.pingAnswered()
  void deliverOwedEndings()
  if (isOwnPing) return
  if (action === 'RegistrationStatus') {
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
