import { createHash } from 'node:crypto'
import { readdirSync } from 'node:fs'
import { join, relative } from 'node:path'
import type { Plugin } from 'vite'

const WORKER = 'src/serviceWorker.ts'

/** Fetched anew at every start, so a school can change it. */
const NEVER_KEPT = ['settings.json']

/** Character maps of CJK documents: many files, of which a document needs one or two. */
const FETCHED_WHEN_NEEDED = /\.bcmap$/

/** Tells the service worker which files make up the app, so that it starts without a network. */
export function offlineApp(): Plugin {
  let publicFiles: string[] = []
  return {
    name: 'offline-app',
    enforce: 'post',
    config: () => ({
      // In development the service worker is served from src/, but its scope must be the whole app.
      server: { headers: { 'Service-Worker-Allowed': '/' } },
      build: {
        rolldownOptions: {
          input: ['index.html', 'page.html', WORKER],
          output: { entryFileNames: chunk => (chunk.facadeModuleId?.endsWith(WORKER) ? 'serviceWorker.js' : 'assets/[name]-[hash].js') },
        },
      },
    }),
    configResolved({ publicDir }) {
      const entries = readdirSync(publicDir, { recursive: true, withFileTypes: true })
      const files = entries.filter(entry => entry.isFile()).map(entry => relative(publicDir, join(entry.parentPath, entry.name)))
      publicFiles = files.map(file => file.replaceAll('\\', '/')).filter(file => !NEVER_KEPT.includes(file))
    },
    generateBundle(_, bundle) {
      const worker = bundle['serviceWorker.js']
      if (worker?.type !== 'chunk') throw new Error('The service worker was not built.')
      const built = Object.values(bundle).filter(file => file !== worker)
      const hash = createHash('sha256').update(worker.code)
      for (const file of built) hash.update(file.type === 'chunk' ? file.code : file.source)
      const kept = built.map(file => file.fileName).filter(file => !FETCHED_WHEN_NEEDED.test(file))
      const shell = { version: hash.digest('hex').slice(0, 12), files: ['', ...kept, ...publicFiles] }
      worker.code = worker.code.replaceAll('APP_SHELL', `(${JSON.stringify(shell)})`)
    },
  }
}
