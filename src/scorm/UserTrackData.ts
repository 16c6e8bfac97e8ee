import { type SavedRecord, trackedElements } from '../base/books/trackedElements'
import { traceFailure } from '../plugin/tracking'

/** The tracking record in memory, from which the run-time answers without waiting. */
export interface UserTrackData {
  /** By element name. Holds exactly the tracked elements. */
  values: Map<string, string>
  /** The device's number for the record, sent back with a completion. */
  position: number
}

/** Reads the device's saved record. Without one, or with an unreadable one, every element is empty. */
export function readUserTrackData(json: string): UserTrackData {
  const saved = parse(json)
  const values = new Map<string, string>(trackedElements.map(({ element, key }) => [element, saved[key] ?? '']))
  // Some books look at their bookmark only if they are told to resume.
  if (saved.exit === 'suspend') values.set('cmi.core.entry', 'resume')
  return { values, position: saved.position ?? 0 }
}

function parse(json: string): SavedRecord {
  try {
    return JSON.parse(json || '{}') ?? {}
  } catch (error) {
    traceFailure(error as Error)
    return {}
  }
}
