import { isIos } from '../base/settings/settings'
import { store } from '../base/store/store'
import { native } from './bridge'

export type ConnectionState = 'Connected' | 'Connecting' | 'Disconnected'

interface DynamicSocketConnection {
  /** Connects to the live classroom. Reconnects automatically, even if the first attempt fails. */
  dynamicSocketConnection(args: [serverHost: string]): Promise<void>
  /** Ends the pause between two attempts to connect. */
  retryConnection(args: []): Promise<void>
}

export interface BindUniqIdToSocket {
  BindUniqIdToSocket(
    args: [businessIdentifier: string, userId: string, lessonPlanAssetId?: string, scheduleDetailId?: string, clientId?: string],
  ): Promise<void>
}

export interface GetSocketServerConnectionStatus {
  GetSocketServerConnectionStatus(args: []): Promise<ConnectionState>
}

export interface SendSocketMessage {
  SendMessage(args: [message: string]): Promise<void>
  SendEnding(args: [message: string]): Promise<boolean>
}

declare module './services' {
  interface Services {
    BindUniqIdToSocket: BindUniqIdToSocket
    dynamicSocketConnection: DynamicSocketConnection
    GetSocketServerConnectionStatus: GetSocketServerConnectionStatus
    SendSocketMessage: SendSocketMessage
  }
}

export const dynamicSocketConnection = (serverHost: string) => native('dynamicSocketConnection', 'dynamicSocketConnection', [serverHost])

export const retryConnection = () => native('dynamicSocketConnection', 'retryConnection', [])

interface Period {
  lessonPlanAssetId: string
  scheduleDetailId: string
}

/**
 * Registers the teacher, and optionally the period, with a section's live class. The reply reaches `onDataSent` as
 * "RegistrationStatus". iOS identifies itself by client id where Android uses the user id.
 */
export function BindUniqIdToSocket(businessIdentifier: string, userId: string, period?: Period): Promise<void> {
  const clientId = store.get('clientId')
  if (!period) return native('BindUniqIdToSocket', 'BindUniqIdToSocket', [businessIdentifier, isIos() ? clientId : userId])
  const { lessonPlanAssetId, scheduleDetailId } = period
  return native(
    'BindUniqIdToSocket',
    'BindUniqIdToSocket',
    isIos()
      ? [businessIdentifier, userId, lessonPlanAssetId, scheduleDetailId, clientId]
      : [businessIdentifier, userId, lessonPlanAssetId, scheduleDetailId],
  )
}

export const GetSocketServerConnectionStatus = () => native('GetSocketServerConnectionStatus', 'GetSocketServerConnectionStatus', [])

/** Resolves once the message is sent. Replies arrive through `onDataSent` and `onDataReceived`. */
export const SendSocketMessage = (message: { action: string }) => native('SendSocketMessage', 'SendMessage', [JSON.stringify(message)])

/**
 * Resolves once the classroom has received the message, or with false if it is too late for it and nothing was sent. If it rejects, the
 * device sends the message later and calls `onEndingSent`.
 */
export const SendEnding = (message: { action: string }) => native('SendSocketMessage', 'SendEnding', [JSON.stringify(message)])
