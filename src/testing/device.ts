import { vi } from 'vitest'
import type { Row, TableName } from '../base/schema/schema'
import { defaultSettings, type Settings } from '../base/settings/settings'
import { rowInsertion } from '../base/sql/insertion'
import { name, sql } from '../base/sql/sql'
import { prepareTables } from '../database/tables'
import { IN_MEMORY } from '../device/database/databaseFile'
import { registerScreen } from '../device/shell/screenFrames'
import { storage } from '../device/storage/storage'
import { transaction } from '../plugin/SQLite'
import { trackingBridge } from './pendingCalls'

/** Starts an isolated device for one test file, with real SQLite and real file storage. */
export function startTestDevice(settings: Partial<Settings> = {}): void {
  localStorage.setItem('device.settings', JSON.stringify({ ...defaultSettings, ...schoolSettings, ...settings }))
  storage.folder = `test-${crypto.randomUUID()}`
  storage.databaseFolder = IN_MEMORY
  window.device = { connect: trackingBridge, pageFor: registerScreen }
}

/** Resets the device to its first start: no rows, no keys and an empty page. */
export async function emptyDevice(): Promise<void> {
  localStorage.clear()
  // Without this key, the device takes the store for cleared by content and puts the keys back.
  localStorage.setItem('device.saveNumber', '0')
  document.body.replaceChildren()
  startTestDevice()
  await prepareTables()
  const [tables = []] = await transaction([sql`select name from sqlite_schema where type = 'table' and name not like 'sqlite_%'`])
  // Without a condition, SQLite rewrites every table, which takes a second.
  await transaction(tables.map(table => sql`delete from ${name(table.name as TableName)} where true`))
}

/** Stores rows that a test starts from; columns that a row leaves out take their defaults. */
export async function fillTables(tables: { [T in TableName]?: Partial<Row<T>>[] }): Promise<void> {
  await prepareTables()
  await transaction(Object.entries<object[]>(tables).flatMap(([table, rows]) => rows.map(row => rowInsertion(table as TableName, row))))
}

/** The demo school answers on the address that serves the tests. */
const schoolSettings: Partial<Settings> = {
  serverName: 'demo.school',
  serverPath: '/school/',
  serviceNamespace: 'https://demo.school/services/',
}

/** The texts that each toast region has shown. Emptying the page removes the region, which starts a new list. */
const shownToasts = new WeakMap<Node, string[]>()

function recordToasts(changes: MutationRecord[]): void {
  for (const { target, addedNodes } of changes) {
    if (!(target instanceof Element && target.matches('.toasts'))) continue
    shownToasts.set(target, [...(shownToasts.get(target) ?? []), ...Array.from(addedNodes, toast => toast.textContent ?? '')])
  }
}

const toastObserver = new MutationObserver(recordToasts)
toastObserver.observe(document, { childList: true, subtree: true })

/** The texts of the toasts shown since the last reset, including those that have gone again: a slow test outlasts a toast. */
export function toasts(): string[] {
  recordToasts(toastObserver.takeRecords())
  const region = document.querySelector('.toasts')
  return (region && shownToasts.get(region)) ?? []
}

/** Takes the network away until the next `resetDevice`. */
export const goOffline = () => vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)

export const goOnline = () => vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true)

/** Replaces the faults that the demo school injects for this browser. */
export async function setSchoolFaults(
  faults: readonly {
    fault: string
    operation?: string
    milliseconds?: number
    status?: number
    once?: boolean
    scheduleUserId?: string
    questionId?: string
  }[],
): Promise<void> {
  const reply = await fetch('/school/control', { method: 'POST', body: JSON.stringify(faults) })
  if (!reply.ok) throw new Error(await reply.text())
}

/** Changes something at the demo school as a colleague or the office would: one of `school/changes/`, with its details. */
export async function changeAtSchool(change: string, details: Record<string, unknown> = {}): Promise<void> {
  const reply = await fetch('/school/change', { method: 'POST', body: JSON.stringify({ change, ...details }) })
  if (!reply.ok) throw new Error(await reply.text())
}

/** Returns every value that the demo school holds about schedules, students and teachers, such as that of `820203.remarks`. */
export const heldAtSchool = async (): Promise<Record<string, unknown>> => (await fetch('/school/held')).json()

/** Moves this browser's clock at the demo school on. */
export async function advanceSchoolClock(minutes: number): Promise<void> {
  const reply = await fetch('/school/clock', { method: 'POST', body: JSON.stringify({ minutes }) })
  if (!reply.ok) throw new Error(await reply.text())
}
