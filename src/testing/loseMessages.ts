import { vi } from 'vitest'

/**
 * Loses what the device sends to the classroom, and returns a mock that is called with it. The messages of Vitest, which has a
 * connection of its own, must get through: it would wait for their answers for ever.
 */
export function loseMessages() {
  const lost = vi.fn<(text: string) => void>()
  const { send } = WebSocket.prototype
  vi.spyOn(WebSocket.prototype, 'send').mockImplementation(function (this: WebSocket, data) {
    if (this.url.includes('__vitest')) send.call(this, data)
    else lost(String(data))
  })
  return lost
}
