import { createHash } from 'node:crypto'
import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join, relative } from 'node:path'
import type { Plugin } from 'vite'

const WORKER = 'src/serviceWorker.ts'

/** Fetched anew at every start, so a school can change it. */
const NEVER_KEPT = ['settings.json']

/** Character maps of CJK documents: many files, of which a document needs one or two. */
const FETCHED_WHEN_NEEDED = /\.bcmap$/

const hashOf = (content: string | Buffer) => createHash('sha256').update(content).digest('base64')

/** Tells the service worker which files make up the app, each with its hash, so that it starts without a network. */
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
    // Only now are the files what a server will send.
    writeBundle({ dir = '' }, bundle) {
      const built = Object.keys(bundle).filter(file => file !== 'serviceWorker.js' && !FETCHED_WHEN_NEEDED.test(file))
      const files = Object.fromEntries([...built, ...publicFiles].map(file => [file, hashOf(readFileSync(join(dir, file)))]))
      files[''] = files['index.html'] ?? ''
      const worker = join(dir, 'serviceWorker.js')
      const code = readFileSync(worker, 'utf8')
      const version = hashOf(code + JSON.stringify(files)).slice(0, 12)
      writeFileSync(worker, `const APP_SHELL=${JSON.stringify({ version, files })};${code}`)
    },
  }
}
