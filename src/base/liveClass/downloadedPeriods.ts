import { PERIODS_FOLDER } from '../files/paths'
import { sql } from '../sql/sql'

/** The rows of `LessonResources` that belong to periods. Those of the class download share the table. */
export const ofPeriods = sql`instr(ExtractedDirPath, ${`/${PERIODS_FOLDER}/`})`

/** Lets each stored period be fetched again when it is next opened. No synchronisation brings the periods themselves. */
export const outdatePeriods = sql`update LessonResources set isOutdated = 1 where ${ofPeriods}`
