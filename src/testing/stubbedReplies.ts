import { vi } from 'vitest'
import { services } from '../device/services'
import { spies } from './screen'

/** Answers the next call of a method with this text in place of the school's JSON. Other requests go on to the school. */
export const answerWith = (method: string, text: string) =>
  answerNextRequest(`:${method}>`, `<Result><StatusCode>S001</StatusCode><ResponseData>${text}</ResponseData></Result>`)

/** Answers the next request that contains the text. Other requests go on to the school. */
export function answerNextRequest(containing: string, response: string): void {
  spies.send.mockImplementationOnce(async (...request) => {
    const [[, , , envelope]] = request
    if (envelope.includes(containing)) return { responseCode: 200, response }
    const reply = services.WS1.WS1(...request)
    answerNextRequest(containing, response)
    return reply
  })
}

const realFetch = fetch

/** Holds up the requests that contain `text`, as a bad connection does, until the returned function is called. */
export function holdRequest(text: string): () => void {
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, init) => {
    if (String(init?.body).includes(text)) await released
    return realFetch(address, init)
  })
  return release
}

/** Answers the requests that contain `text` in the school's place, until the next `resetDevice`. */
export function answerInstead(text: string, statusCode: string, content = ''): void {
  const reply = `<Result><StatusCode>${statusCode}</StatusCode><ResponseData>${content}</ResponseData></Result>`
  const spy = vi.spyOn(globalThis, 'fetch')
  const otherwise = spy.getMockImplementation() ?? realFetch
  spy.mockImplementation(async (address, init) => (String(init?.body).includes(text) ? new Response(reply) : otherwise(address, init)))
}
