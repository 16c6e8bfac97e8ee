import { startedClasses } from '../../base/liveClass/startedClasses'
import { isLiveClassOn } from '../../base/settings/configuration'
import { isIos } from '../../base/settings/settings'
import { store } from '../../base/store/store'
import type { PageHandlers } from '../../frame/lifecycle/page'
import type { SocketMessage } from '../../plugin/callbacks'
import { BindUniqIdToSocket, dynamicSocketConnection } from '../../plugin/socket'
import { CustomMessage } from '../../plugin/toast'
import { announce } from './classEvents'
import { abandonQuestion, takeAnswer } from './classroomAnswers'
import {
  getActiveStudentsFromSocketServer,
  storeLessonReceived,
  studentIdsIn,
  updateActiveStudentsToDatabase,
  updateStudentStatusToDatabase,
} from './presence'
import { storeQuizEvent } from './quiz/quizEvents'

/** Starts connecting to the live classroom without waiting. The device retries in the background. */
export function connectToClassroom(): void {
  dynamicSocketConnection(store.get('socket_server_ip')).catch(logFailure)
}

/** Registers the signed-in teacher with the live class of the teacher's own section. */
export function bindToOwnClass(): void {
  if (isLiveClassOn()) BindUniqIdToSocket(store.get('ClassSectionName'), store.get('UserID')).catch(logFailure)
}

const logFailure = (error: Error) => console.info('The live classroom:', error.message)

/** Default handlers for the live classroom's events. They keep the tables current on every page; a page listens with `onClassEvent`. */
export const classroomHandlers = {
  onConnectionStatusReceived,
  onDataReceived,
  onDataSent: takeAnswer,
  onDataError: error => CustomMessage(`Survey Submission Error - ${error}`),
  onEndingSent: action => announce({ kind: 'endingSent', action }),
  // A class starts only when the teacher opens it.
  updateDasboardTodaySchedulePart() {},
} satisfies Partial<PageHandlers>

function onConnectionStatusReceived(state: string): void {
  const isBack = state === 'Connected' && store.get('socketConnectionStatus') !== state
  store.set('socketConnectionStatus', state)
  if (state === 'Disconnected') abandonQuestion()
  // Nobody reports who came or left during the gap.
  const isTaught = startedClasses().some(started => started.class === 'running')
  if (isBack && isTaught) getActiveStudentsFromSocketServer().then(updateActiveStudentsToDatabase).catch(logFailure)
  announce({ kind: 'connection', state })
}

async function onDataReceived(message: SocketMessage): Promise<void> {
  const { action, value, clientId = '', time = '' } = message
  storeQuizEvent(message)
  if (action === 'connected') store.set('clientId', clientId)
  if (action === 'connected' && isIos()) store.set('SocServerTime', time)
  if (action === 'resourceDownloaded') await storeLessonReceived(studentIdsIn(value))
  if (action === 'disconnected') await updateStudentStatusToDatabase('0', studentIdsIn(value))
  if (action === 'reconnected') await updateStudentStatusToDatabase('1', studentIdsIn(value))
}
