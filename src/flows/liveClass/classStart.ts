// Starting the period whose keys are stored on the students' devices.

import { store } from '../../base/store/store'
import { NOT_CONNECTED } from '../../base/text/messages'
import { busy } from '../../frame/lifecycle/busy'
import { showAlert } from '../../plugin/dialogs'
import { BindUniqIdToSocket } from '../../plugin/socket'
import { readClassChannel } from './classChannel'
import type { ClassEvent } from './classEvents'
import { startScheduleMessage } from './classMessages'
import { askClassroom } from './classroomAnswers'
import { sendToStudents, stopIfLeaving } from './classSending'
import { launchProgress } from './launchProgress'
import { getActiveStudentsFromSocketServer, updateActiveStudentsToDatabase } from './presence'
import { getUserDetails, scheduleLaunchedStatusOfStudsInit } from './roster'

const isConnected = () => store.get('socketConnectionStatus') === 'Connected'

function alertNotConnected(): void {
  stopIfLeaving()
  void showAlert(NOT_CONNECTED)
}

/** Holds a page's state of the class start. The page passes every event to `hear`. */
export function classStart() {
  let launch: ReturnType<typeof launchProgress> | undefined
  let startsOnConnection = false

  /** Starts the class for all students. `showContent` runs once the start is out or has failed. */
  async function start(showContent = async () => {}): Promise<void> {
    startsOnConnection = false
    const wasConnected = isConnected()
    await scheduleLaunchedStatusOfStudsInit()
    if (wasConnected) await getUserDetails()
    const progress = launchProgress([])
    launch = progress
    const onlineIds = await registerAndStart().catch(alertNotConnected)
    startsOnConnection = !onlineIds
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

    /** Gives up a start that waits for the connection. */
    cancel(): void {
      startsOnConnection = false
    },

    hear(event: ClassEvent): void {
      launch?.hear(event)
      if (startsOnConnection && event.kind === 'connection' && event.state === 'Connected') void busy(start)
    },
  }
}

async function registerAndStart(): Promise<string[]> {
  if (!isConnected()) throw new Error(NOT_CONNECTED)
  await register()
  return sendStartScheduleMessage([])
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
async function sendStartScheduleMessage(studentIds: readonly string[]): Promise<string[]> {
  const onlineIds = await refreshPresence()
  await sendToStudents(startScheduleMessage(studentIds))
  return onlineIds
}

async function refreshPresence(): Promise<string[]> {
  const onlineIds = await getActiveStudentsFromSocketServer()
  await updateActiveStudentsToDatabase(onlineIds)
  return onlineIds
}
