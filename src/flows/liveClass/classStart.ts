// Starting the period whose keys are stored on the students' devices.

import { store } from '../../base/store/store'
import { NOT_CONNECTED } from '../../base/text/messages'
import { busy } from '../../frame/lifecycle/busy'
import { showAlert } from '../../plugin/dialogs'
import { BindUniqIdToSocket, SendSocketMessage } from '../../plugin/socket'
import { readClassChannel } from './classChannel'
import type { ClassEvent } from './classEvents'
import { startScheduleMessage } from './classMessages'
import { askClassroom } from './classroomAnswers'
import { launchProgress } from './launchProgress'
import { getActiveStudentsFromSocketServer, updateActiveStudentsToDatabase } from './presence'
import { getUserDetails, scheduleLaunchedStatusOfStudsInit } from './roster'

const isConnected = () => store.get('socketConnectionStatus') === 'Connected'

const alertNotConnected = () => void showAlert(NOT_CONNECTED)

/** Holds a page's state of the class start. The page passes every event to `hear`. */
export function classStart() {
  let launch: ReturnType<typeof launchProgress> | undefined
  let startsOnConnection = false
  /** Counts the starts and their cancellations. */
  let attempts = 0

  /** Starts the class for all students. `showContent` runs once the start is out or has failed. */
  async function start(showContent = async () => {}): Promise<void> {
    startsOnConnection = false
    attempts += 1
    const attempt = attempts
    const isWanted = () => attempt === attempts
    const wasConnected = isConnected()
    await scheduleLaunchedStatusOfStudsInit()
    if (wasConnected) await getUserDetails()
    const progress = launchProgress([])
    launch = progress
    const onlineIds = isConnected() && isWanted() ? await registerAndStart(isWanted).catch(() => undefined) : undefined
    if (!isWanted()) return
    startsOnConnection = !onlineIds
    if (!onlineIds) alertNotConnected()
    await showContent()
    // Asks again, because downloading the content can take long.
    if (onlineIds) await progress.waitFor(await refreshPresence().catch(() => onlineIds))
  }

  /** Starts the class again for students who are online without the lesson. */
  async function startScheduleMessCon(studentIds: readonly string[]): Promise<void> {
    const progress = launchProgress(studentIds)
    launch = progress
    const onlineIds = await sendStartScheduleMessage(studentIds).catch(alertNotConnected)
    if (onlineIds) await progress.waitFor(onlineIds)
  }

  return {
    start,
    startScheduleMessCon,

    /** Only registers, for a class that is under way. Without a connection the device does so when it returns. */
    async rejoin(): Promise<void> {
      startsOnConnection = false
      await register().then(refreshPresence).catch(alertNotConnected)
    },

    /** Gives up a start that is under way or waits for the connection. It sends nothing any more. */
    cancel(): void {
      startsOnConnection = false
      attempts += 1
    },

    hear(event: ClassEvent): void {
      launch?.hear(event)
      if (startsOnConnection && event.kind === 'connection' && event.state === 'Connected') void busy(start)
    },
  }
}

async function registerAndStart(isWanted: () => boolean): Promise<string[]> {
  await register()
  return sendStartScheduleMessage([], isWanted)
}

async function register(): Promise<void> {
  const channel = await readClassChannel()
  const bind = async () => {
    await BindUniqIdToSocket(channel.businessIdentifier, store.get('UserID'), channel)
    if (!isConnected()) throw new Error(NOT_CONNECTED)
  }
  if ((await askClassroom('RegistrationStatus', bind)) !== 'Accepted') throw new Error('The registration was refused')
}

/** Returns who was online at the start. */
async function sendStartScheduleMessage(studentIds: readonly string[], isWanted = () => true): Promise<string[]> {
  const onlineIds = await refreshPresence()
  if (!isWanted()) throw new Error('The teacher has left the class')
  await SendSocketMessage(startScheduleMessage(studentIds))
  return onlineIds
}

async function refreshPresence(): Promise<string[]> {
  const onlineIds = await getActiveStudentsFromSocketServer()
  await updateActiveStudentsToDatabase(onlineIds)
  return onlineIds
}
