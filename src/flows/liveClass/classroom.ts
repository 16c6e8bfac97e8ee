import { isLiveClassOn } from '../../base/settings/configuration'
import { store } from '../../base/store/store'
import type { PageHandlers } from '../../frame/lifecycle/page'
import { redirect } from '../../frame/navigation/navigation'
import type { SocketMessage } from '../../plugin/callbacks'
import { BindUniqIdToSocket, dynamicSocketConnection } from '../../plugin/socket'
import { CustomMessage } from '../../plugin/toast'
import { studentIdsIn, updateActiveStudentsToDatabase, updateStudentStatusToDatabase } from './students'

/** Starts connecting to the live classroom without waiting. The device retries in the background. */
export function connectToClassroom(): void {
  dynamicSocketConnection(store.get('socket_server_ip')).catch(logFailure)
}

/** Registers the signed-in teacher with the live class of the teacher's own section. */
export function bindToOwnClass(): void {
  if (isLiveClassOn()) BindUniqIdToSocket(store.get('ClassSectionName'), store.get('UserID')).catch(logFailure)
}

/** Opens the live lesson page. */
export const redirectToSharedResourcePage = () => redirect('TeachingConectResoursceSharing')

const logFailure = (error: Error) => console.info('The live classroom:', error.message)

/** Default handlers for the live classroom's events. */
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
