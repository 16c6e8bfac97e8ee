// Measures the built app on a school of real size. `npm run bench` runs every file of areas/, `npm run bench -- pages` one.
//
// An area exports `measure(page)`, which gets a new device and returns its rows (see kit/table.mjs). It runs once per speed.
// To sign in or fill tables at normal speed first, it also exports `prepare(page)`; to run at other speeds, `slowdowns`.
import { mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { cpus, loadavg, tmpdir } from 'node:os'
import { basename, join } from 'node:path'
import { chromium } from 'playwright'
import { build, preview } from 'vite'
import { findChromium } from '../scripts/chromium.mjs'
import { printTable } from './kit/table.mjs'

const OUT = 'dist-benchmark'

/** The browser slows only the thread of the pages: workers, and with them the database, keep their speed. */
const SLOWDOWNS = [1, 4]

/** Part of the build, so that the service worker serves it like the document of the pages. */
const emptyDocument = {
  name: 'empty-document',
  buildStart() {
    this.emitFile({ type: 'asset', fileName: 'empty.html', source: '<!doctype html><title>Empty</title>' })
  },
}

async function run(areas) {
  process.env.SCHOOL_WORLD = 'large'
  await build({ mode: 'benchmark', logLevel: 'warn', build: { outDir: OUT }, plugins: [emptyDocument] })
  const server = await preview({ logLevel: 'warn', build: { outDir: OUT }, preview: { port: 0, strictPort: false } })
  try {
    for (const name of areas) await runArea(name, `http://localhost:${server.httpServer.address().port}/`)
  } finally {
    await server.close()
    rmSync(OUT, { recursive: true })
  }
}

async function runArea(name, baseURL) {
  const area = await import(`./areas/${name}.mjs`)
  const runs = []
  for (const slowdown of area.slowdowns ?? SLOWDOWNS) runs.push({ slowdown, rows: await measureOnNewDevice(area, slowdown, baseURL) })
  printTable(`${name} (load ${loadavg()[0].toFixed(1)} on ${cpus().length} cores)`, runs)
}

async function measureOnNewDevice({ prepare, measure }, slowdown, baseURL) {
  // A profile on disk: browsers keep the database of a private window in memory, which is another thing to measure.
  const profile = mkdtempSync(join(tmpdir(), 'benchmark-'))
  const options = { executablePath: findChromium(), viewport: { width: 412, height: 915 }, baseURL }
  const browser = await chromium.launchPersistentContext(profile, options)
  try {
    browser.setDefaultTimeout(120_000)
    const page = await browser.newPage()
    await prepare?.(page)
    const session = await browser.newCDPSession(page)
    await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
    return await measure(page)
  } finally {
    await browser.close()
    rmSync(profile, { recursive: true })
  }
}

function chosenAreas(names) {
  const all = readdirSync(new URL('areas', import.meta.url)).map(file => basename(file, '.mjs'))
  const unknown = names.find(name => !all.includes(name))
  if (unknown) throw new Error(`There is no area "${unknown}". Choose from: ${all.join(', ')}.`)
  return names.length ? names : all
}

await run(chosenAreas(process.argv.slice(2)))
