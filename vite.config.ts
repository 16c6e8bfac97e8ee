import { defineConfig } from 'vite'
import { homePageFiles } from './build/homePageFiles.ts'
import { offlineApp } from './build/offlineApp.ts'
import { pages } from './build/pages.ts'
import { storedKeys } from './build/storedKeys.ts'
import { school } from './school/plugin.ts'

const port = Number(process.env.PORT) || 8080

// The report on slow plugins only says that the machine is busy.
const rolldownOptions = { checks: { pluginTimings: false } }

// Split by use, the small modules of `base`, `plugin` and Lit would be a quarter of the files that a page change loads. As one
// file, a spare frame has them ready. What the service worker uses stays apart, since the others cannot run in it.
const sharedCode = [
  { name: 'paths', test: /src[\\/]base[\\/](files[\\/]|text[\\/]base64|time[\\/]delay)/ },
  { name: 'shared', test: /(src[\\/](base|plugin)|node_modules[\\/]lit-html)[\\/]/, minShareCount: 2 },
]

export default defineConfig({
  // Relative, so that a school may serve the app from any folder.
  base: './',
  // A missing file is answered with status 404, not with index.html.
  appType: 'mpa',
  plugins: [pages(), storedKeys(), homePageFiles(), offlineApp(), school()],
  server: { port, strictPort: true },
  preview: { port, strictPort: true },
  // Pages are imported by name, so the server would find what they need only when they open, and load everything anew.
  optimizeDeps: { entries: ['*.html', 'src/**/*.ts'], exclude: ['@sqlite.org/sqlite-wasm'] },
  worker: { format: 'es', rolldownOptions },
  build: {
    target: 'es2023',
    // pdf.js, which only documents load, is larger than the 500 kB at which Vite warns.
    chunkSizeWarningLimit: 600,
    rolldownOptions: { ...rolldownOptions, output: { codeSplitting: { groups: sharedCode } } },
  },
})
