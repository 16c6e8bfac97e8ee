import { createHash } from 'node:crypto'
import { existsSync } from 'node:fs'
import { cp, mkdtemp, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import type { BrowserContext, BrowserType } from '@playwright/test'

interface Template {
  /** Holds the profiles of all workers, and is emptied before each run. */
  folder: string
  /** Templates with equal keys are interchangeable. */
  key: unknown
  prepare(context: BrowserContext): Promise<void>
}

/** Runs `use` in a copy of a browser profile that is prepared once per run: database, files, keys and service worker. */
export async function withProfileCopy(browser: BrowserType, template: Template, use: (context: BrowserContext) => Promise<void>) {
  const original = await preparedProfile(browser, template)
  const copy = await mkdtemp(join(template.folder, '.profile-'))
  await cp(original, copy, { recursive: true })
  await withProfile(browser, copy, use)
  await rm(copy, { recursive: true, maxRetries: 3 })
}

async function preparedProfile(browser: BrowserType, { folder, key, prepare }: Template): Promise<string> {
  const path = join(folder, `.template-${createHash('sha256').update(JSON.stringify(key)).digest('hex').slice(0, 16)}`)
  const lock = `${path}.lock`
  while (!existsSync(path)) {
    if (!(await takeLock(lock))) await setTimeout(LOCK_RETRY_MS)
    else if (!existsSync(path)) await prepareProfile(browser, path, prepare).finally(() => rm(lock))
  }
  return path
}

async function prepareProfile(browser: BrowserType, path: string, prepare: Template['prepare']): Promise<void> {
  const draft = await mkdtemp(join(dirname(path), '.profile-'))
  await withProfile(browser, draft, prepare)
  await rename(draft, path)
}

const LOCK_RETRY_MS = 200

/** Returns false while another worker holds the lock. The lock of a worker that has ended is removed, for the next try. */
async function takeLock(path: string): Promise<boolean> {
  try {
    await writeFile(path, String(process.pid), { flag: 'wx' })
    return true
  } catch {
    const owner = Number(await readFile(path, 'utf8').catch(() => ''))
    if (owner && !isRunning(owner)) await rm(path, { force: true })
    return false
  }
}

function isRunning(processId: number): boolean {
  try {
    return process.kill(processId, 0)
  } catch {
    return false
  }
}

async function withProfile(browser: BrowserType, path: string, use: (context: BrowserContext) => Promise<void>): Promise<void> {
  const context = await browser.launchPersistentContext(path)
  try {
    await use(context)
  } finally {
    await context.close()
  }
}
