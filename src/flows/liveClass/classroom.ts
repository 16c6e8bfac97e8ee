import { isLiveClassOn } from '../../base/settings/configuration'
import { store } from '../../base/store/store'
import type { PageHandlers } from '../../frame/lifecycle/page'
import { redirect } from '../../frame/navigation/navigation'
import type { SocketMessage } from '../../plugin/callbacks'
import { BindUniqIdToSocket, dynamicSocketConnection } from '../../plugin/socket'
import { CustomMessage } from '../../plugin/toast'
import { studentIdsIn, updateActiveStudentsToDatabase, updateStudentStatusToDatabase } from './students'

/** Starts the connection to the live classroom. Nobody waits for it: the device goes on trying while the teacher works. */
export function connectToClassroom(): void {
  dynamicSocketConnection(store.get('socket_server_ip')).catch(logFailure)
}

/** Makes a teacher who has signed in known to the class section that the teacher leads. */
export function bindToOwnClass(): void {
  if (isLiveClassOn()) BindUniqIdToSocket(store.get('ClassSectionName'), store.get('UserID')).catch(logFailure)
}

/** Opens the page on which the teacher gives the lesson that is prepared. */
export const redirectToSharedResourcePage = () => redirect('TeachingConectResoursceSharing')

const logFailure = (error: Error) => console.info('The live classroom:', error.message)

/** What every page does when the classroom speaks. */
export const classroomHandlers = {
  onConnectionStatusReceived: state => store.set('socketConnectionStatus', state),
  onDataReceived,
  onDataSent,
  onDataError: error => CustomMessage(`Survey Submission Error - ${error}`),
} satisfies Partial<PageHandlers>

async function onDataReceived({ action, value, clientId = '' }: SocketMessage): Promise<void> {
  if (action === 'connected') store.set('clientId', clientId)
  if (action === 'disconnected') await updateStudentStatusToDatabase('0', studentIdsIn(value))
  if (action === 'reconnected') await updateStudentStatusToDatabase('1', studentIdsIn(value))
}

async function onDataSent({ action, value }: SocketMessage): Promise<void> {
  const isLaunching = store.get('CheckOnlineUsers') === 'ForStudScheduleLanuch'
  if (action === 'activeUsers' && isLaunching) await updateActiveStudentsToDatabase(studentIdsIn(value))
}
