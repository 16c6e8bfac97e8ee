import { insertion } from '../base/insertion'
import type { ColumnName, Row, TableName } from '../base/schema/schema'
import { defaultSettings, type Settings } from '../base/settings'
import { prepareTables } from '../database/tables'
import { connect } from '../device/bridge'
import { storage } from '../device/storage'
import { transaction } from '../plugin/SQLite'

/** A device of its own for one test file: real SQLite, real files, nothing left of the files that ran before. */
export function startTestDevice(settings: Partial<Settings> = {}): void {
  localStorage.setItem('device.settings', JSON.stringify({ ...defaultSettings, ...schoolSettings, ...settings }))
  storage.folder = `test-${crypto.randomUUID()}`
  window.device = { connect }
}

/** Stores rows that a test starts from; columns that a row leaves out take their defaults. */
export async function fillTables(tables: { [T in TableName]?: Partial<Row<T>>[] }): Promise<void> {
  await prepareTables()
  const insert = (table: string, row: object) =>
    insertion(table as TableName, Object.keys(row) as ColumnName[], JSON.stringify([Object.values(row)]))
  await transaction(Object.entries(tables).flatMap(([table, rows]) => rows.map(row => insert(table, row))))
}

/** The demo school answers on the address that serves the tests. */
const schoolSettings: Partial<Settings> = {
  serverName: 'demo.school',
  serverPath: '/school/',
  serviceNamespace: 'https://demo.school/services/',
}

/** What the teacher was told in passing, since the page was last emptied. */
export const toasts = () => [...document.querySelectorAll('.toast')].map(toast => toast.textContent)

/** Switches on what goes wrong between this browser and the demo school, in place of all earlier faults. */
export async function setSchoolFaults(faults: readonly { fault: string; operation?: string; once?: boolean }[]): Promise<void> {
  const reply = await fetch('/school/control', { method: 'POST', body: JSON.stringify(faults) })
  if (!reply.ok) throw new Error(await reply.text())
}
