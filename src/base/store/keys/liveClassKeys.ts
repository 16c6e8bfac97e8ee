export interface LiveClassKeys {
  // The live class
  /** The device's own id at the classroom socket. */
  clientId: string
  /** Which step the next answer about the students who are online goes on with. */
  CheckOnlineUsers: string
}
