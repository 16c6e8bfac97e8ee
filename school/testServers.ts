import { createServer, type InlineConfig, type PreviewServer, preview, type ViteDevServer } from 'vite'
import { school } from './plugin'

const config = (): InlineConfig => ({ configFile: false, root: import.meta.dirname, logLevel: 'silent', plugins: [school()] })

const startDevelopment = async () =>
  (await createServer({ ...config(), server: { port: 0, ws: false }, optimizeDeps: { noDiscovery: true } })).listen()

const startPreview = () => preview({ ...config(), preview: { port: 0 }, build: { outDir: '.' } })

/** The first visit waits until the school has opened, which takes seconds. */
const opened = (start: () => Promise<ViteDevServer | PreviewServer>) => async () => {
  const server = await start()
  const address = `${server.resolvedUrls?.local[0]}school/`
  await fetch(`${address}log`)
  return { address, close: () => server.close() }
}

/** Every server that the school is a part of, by its name. */
export const servers = [
  ['development', opened(startDevelopment)],
  ['preview', opened(startPreview)],
] as const
