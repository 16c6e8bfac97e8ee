/*
 * Holds one table that ties each tracked SCORM element to its key in a saved record and its
 * database column, and derives the types from it. `as const` keeps the texts as literal types, and
 * `satisfies` makes the compiler reject a column that the schema of `scoUserTrackData` lacks. A
 * new row therefore extends both derived types by itself.
 */
import type { ColumnName } from '../schema/schema'

/** The SCORM 1.2 elements that are kept for a book: the key of each in a saved record, and its column in `scoUserTrackData`. */
export const trackedElements = [
  { element: 'cmi.core.student_id', key: 'id', column: 'cmi_id' },
  { element: 'cmi.core.student_name', key: 'name', column: 'cmi_name' },
  { element: 'cmi.core.credit', key: 'credit', column: 'cmi_credit' },
  { element: 'cmi.core.entry', key: 'entry', column: 'cmi_entry' },
  { element: 'cmi.core.exit', key: 'exit', column: 'cmi_exit' },
  { element: 'cmi.launch_data', key: 'launchData', column: 'cmi_launch_data' },
  { element: 'cmi.core.lesson_location', key: 'lessonLocation', column: 'cmi_lesson_location' },
  { element: 'cmi.core.lesson_mode', key: 'lessonMode', column: 'cmi_lesson_mode' },
  { element: 'cmi.core.lesson_status', key: 'lessonStatus', column: 'cmi_lesson_status' },
  { element: 'cmi.core.score.max', key: 'scoreMax', column: 'cmi_score_max' },
  { element: 'cmi.core.score.min', key: 'scoreMin', column: 'cmi_score_min' },
  { element: 'cmi.core.score.raw', key: 'scoreRaw', column: 'cmi_score_raw' },
  { element: 'cmi.core.session_time', key: 'sessionTime', column: 'cmi_session_time' },
  { element: 'cmi.suspend_data', key: 'suspendData', column: 'cmi_suspend_data' },
  { element: 'cmi.core.total_time', key: 'totalTime', column: 'cmi_total_time' },
  { element: 'cmi.comments', key: 'comments', column: 'cmi_comments' },
  { element: 'cmi.student_preference.language', key: 'languagePreference', column: 'cmi_student_preference_language' },
] as const satisfies readonly { element: string; key: string; column: ColumnName<'scoUserTrackData'> }[]

/**
 * The union of all columns in the table: the row of `cmi.core.score.raw` adds 'cmi_score_raw'
 * here, and an optional `scoreRaw` to `SavedRecord`. The record's `position` has no row, so it is
 * no part of this union.
 */
export type TrackedColumn = (typeof trackedElements)[number]['column']

/** A book's record as the device hands it to the player. */
export type SavedRecord = { [Key in (typeof trackedElements)[number]['key']]?: string | null } & { position?: number | null }
