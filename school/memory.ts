import type { Classroom } from './classroom/classroom'
import type { Faults } from './faults'
import type { Records } from './records'
import type { Uploads } from './uploads'
import type { ReportsKeys } from './web/reportsKeys'
import type { Zips } from './zips'

/** State that survives a reload of the school's code. */
export interface Memory {
  zips: Zips
  uploads: Uploads
  faults: Faults
  /** By visitor. */
  records: Map<string, Records>
  /** How far each visitor's clock is ahead, in milliseconds. */
  clockLeads: Map<string, number>
  classroom: Classroom
  /** The log, served at /school/log. */
  log: string[]
  reportsKeys?: Promise<ReportsKeys>
}

export const emptyMemory = (): Memory => ({
  zips: new Map(),
  uploads: new Map(),
  faults: new Map(),
  records: new Map(),
  clockLeads: new Map(),
  classroom: { teachers: new Set() },
  log: [],
})
