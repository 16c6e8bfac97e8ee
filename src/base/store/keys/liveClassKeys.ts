export interface LiveClassKeys {
  // The live class
  /** The device's own id at the classroom socket. */
  clientId: string
  /** Which step continues when the next list of online students arrives. */
  CheckOnlineUsers: string
}
