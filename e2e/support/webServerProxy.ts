import { once } from 'node:events'
import { createServer, type IncomingHttpHeaders, request } from 'node:http'
import type { AddressInfo } from 'node:net'
import { buffer } from 'node:stream/consumers'

export interface ProxiedReply {
  path: string
  headers: IncomingHttpHeaders
  body: Buffer
}

/** Edits a reply, holds it back until the promise resolves, or loses it. */
type Edit = (reply: ProxiedReply) => unknown

/** Returned by an edit, closes the connection in place of a reply. */
export const LOST = Symbol('lost')

/**
 * Serves the app through a proxy that may edit each reply, and passes its address to `use`. Playwright's routes do not
 * see all requests: not those for the service worker's own script, for instance.
 */
export async function withProxy(target: string | undefined, edit: Edit, use: (address: string) => Promise<void>) {
  const proxy = createServer((incoming, outgoing) => {
    const { url: path = '/', method } = incoming
    // Compressed or "not modified" replies could not be edited.
    const { 'accept-encoding': _encoding, 'if-none-match': _tag, ...headers } = incoming.headers
    const forwarded = request(new URL(path, target), { method, headers }, async original => {
      const reply = { path, headers: original.headers, body: await buffer(original) }
      if ((await edit(reply)) === LOST) return outgoing.destroy()
      delete reply.headers['content-length']
      outgoing.writeHead(original.statusCode ?? 502, reply.headers).end(reply.body)
    })
    incoming.pipe(forwarded).on('error', () => outgoing.destroy())
  })
  await once(proxy.listen(0, 'localhost'), 'listening')
  await use(`http://localhost:${(proxy.address() as AddressInfo).port}/`)
  proxy.close().closeAllConnections()
}
