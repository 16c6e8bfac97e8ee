import { createServer, type InlineConfig, type PreviewServer, preview, type ViteDevServer } from 'vite'
import { school } from './plugin'

const config = (): InlineConfig => ({
  configFile: false,
  root: import.meta.dirname,
  publicDir: '../public',
  logLevel: 'silent',
  plugins: [school()],
})

const startDevelopment = async () =>
  (await createServer({ ...config(), server: { port: 0, ws: false }, optimizeDeps: { noDiscovery: true } })).listen()

const startPreview = () => preview({ ...config(), preview: { port: 0 }, build: { outDir: '.' } })

/** Sends a first request, because the school takes seconds to load. */
const opened = (start: () => Promise<ViteDevServer | PreviewServer>) => async () => {
  const server = await start()
  const address = `${server.resolvedUrls?.local[0]}school/`
  await fetch(`${address}log`)
  return { address, close: () => server.close() }
}

/** Every kind of server that serves the school, by name. */
export const servers = [
  ['development', opened(startDevelopment)],
  ['preview', opened(startPreview)],
] as const
