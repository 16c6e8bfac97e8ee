import { createHash } from 'node:crypto'
import { existsSync } from 'node:fs'
import { cp, mkdtemp, rename, rm } from 'node:fs/promises'
import { join } from 'node:path'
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
  if (existsSync(path)) return path
  const draft = await mkdtemp(join(folder, '.profile-'))
  await withProfile(browser, draft, prepare)
  await rename(draft, path).catch(error => {
    // Another worker may have finished the same profile first.
    if (!existsSync(path)) throw error
  })
  return path
}

async function withProfile(browser: BrowserType, path: string, use: (context: BrowserContext) => Promise<void>): Promise<void> {
  const context = await browser.launchPersistentContext(path)
  try {
    await use(context)
  } finally {
    await context.close()
  }
}
