import { decodedName } from '../files/devicePath'
import { type Sql, sql } from '../sql/sql'
import { ASCIIToString } from '../text/text'

/**
 * Returns a path of the school in a form for comparing. The school may escape a character in several ways, and earlier versions of
 * the app stored some of them as they came.
 */
export const comparablePath = (path: string) => ASCIIToString(path).replace(/(?:%[\da-f]{2})+/gi, decodedName)

/** Whether two paths of the school are the same; NULL if one is missing. The device's database has `comparablePath` as a function. */
export const areSamePaths = (one: Sql, other: Sql) => sql`(${one} = ${other} or comparablePath(${one}) = comparablePath(${other}))`
