import type { IncomingMessage, ServerResponse } from 'node:http'
import { join } from 'node:path'
import type { Duplex } from 'node:stream'
import { buffer } from 'node:stream/consumers'
import { fileURLToPath } from 'node:url'
import { type Plugin, type PreviewServer, runnerImport, type ViteDevServer } from 'vite'
import { WebSocketServer } from 'ws'
import type { Admission } from './classroom/classroom'
import { emptyMemory } from './memory.ts'
import type { OpenSchool } from './school'
import { visitorCookie } from './visitors.ts'
import { servedSettings, switchesNamed } from './web/settings.ts'

interface Options {
  /** "demo" is small and made to be read; "large" has the size of a real school. */
  world?: string
  /** Name of a set of settings that replace those of settings.json: "classroom". */
  switches?: string
}

/** The header that the README asks of a school's web server: nothing below /school/ gets the app's origin. */
const SANDBOX = 'sandbox allow-scripts allow-forms allow-modals allow-popups allow-downloads'

const folder = fileURLToPath(new URL('.', import.meta.url))

/** Serves the demo school below /school/ on every Vite server. */
export function school({ world = process.env.SCHOOL_WORLD || 'demo', switches = process.env.SCHOOL_SWITCHES }: Options = {}): Plugin {
  const memory = emptyMemory()
  const switched = switches ? switchesNamed(switches) : {}

  function serve(server: ViteDevServer | PreviewServer): void {
    const log = (line: string) => {
      // Tests provoke refusals on purpose. A test that fails prints the school's log itself.
      if (!process.env.SCHOOL_QUIET) server.config.logger.warn(line, { timestamp: true })
    }
    let opened: Promise<OpenSchool> | undefined
    const open = async () => {
      const { module } = await runnerImport<typeof import('./school')>(`${folder}school.ts`)
      return module.openSchool({ world, memory, log })
    }
    if ('watcher' in server) {
      server.watcher.on('all', (_, file) => {
        if (file.startsWith(folder)) opened = undefined
      })
    }
    server.middlewares.use('/school', (incoming, outgoing, next) => {
      outgoing.setHeader('Content-Security-Policy', SANDBOX)
      opened ??= open()
      visit(opened, incoming, outgoing).catch(next)
    })
    server.httpServer?.on('upgrade', (incoming: IncomingMessage, socket: Duplex, head: Buffer) => {
      // Leaves Vite's own WebSockets alone.
      if (!incoming.url?.startsWith('/school/')) return
      opened ??= open()
      connect(opened, incoming, socket, head).catch(() => socket.destroy())
    })
    server.middlewares.use('/settings.json', ({ headers }, outgoing, next) => {
      const settings = servedSettings(join(server.config.publicDir, 'settings.json'), memory, switched, headers.cookie)
      // The app asks for its settings first, so all that it sends to the school carries the cookie.
      outgoing.setHeader('Set-Cookie', visitorCookie(headers.cookie))
      settings.then(text => outgoing.setHeader('Content-Type', 'application/json').end(text)).catch(next)
    })
  }

  return { name: 'school', configureServer: serve, configurePreviewServer: serve }
}

async function visit(opened: Promise<OpenSchool>, incoming: IncomingMessage, outgoing: ServerResponse): Promise<void> {
  const school = await opened
  const response = await school(await requestOf(incoming))
  if (response.type === 'error') return interrupt(outgoing)
  outgoing.statusCode = response.status
  outgoing.setHeaders(response.headers)
  outgoing.end(Buffer.from(await response.arrayBuffer()))
}

/** Completes a WebSocket upgrade if the school accepts it. */
async function connect(opened: Promise<OpenSchool>, incoming: IncomingMessage, socket: Duplex, head: Buffer): Promise<void> {
  // The socket has no error listener yet, and the client may disconnect before the school answers.
  socket.on('error', () => socket.destroy())
  incoming.url = incoming.url?.slice('/school'.length)
  const school = await opened
  const { enter }: Partial<Admission> = await school(await requestOf(incoming))
  if (enter) new WebSocketServer({ noServer: true }).handleUpgrade(incoming, socket, head, enter)
  else socket.destroy()
}

async function requestOf(incoming: IncomingMessage): Promise<Request> {
  const { method = 'GET', url, headers } = incoming
  return new Request(`https://demo.school${url}`, {
    method,
    headers: Object.fromEntries(Object.entries(headers).map(([name, value]) => [name, String(value)])),
    body: method === 'GET' || method === 'HEAD' ? undefined : await buffer(incoming),
  })
}

/** Simulates a network failure with an invalid reply. Browsers retry after a closed connection, which would hide a `once` fault. */
function interrupt({ socket }: ServerResponse): void {
  socket?.end('HTTP/1.1 200 OK\r\nContent-Length: 1\r\nContent-Length: 2\r\n\r\n')
}
