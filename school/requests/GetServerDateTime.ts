/*
 * Answers with the current time as plain ISO 8601 text in UTC.
 */
import { handler } from '../handler'
import { nothing } from '../soap/readers'
import { plain } from '../soap/replies'

export default handler({ reads: nothing }, (_, { now }) => plain(new Date(now).toISOString()))
