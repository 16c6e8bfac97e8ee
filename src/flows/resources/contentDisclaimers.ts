/*
 * Tells whether the ContentDesclaimer table holds at least one row.
 */
import { sql } from '../../base/sql/sql'
import { hasRows } from '../../database/access'

export const checkIfContentDisclaimersExist = () => hasRows(sql`ContentDesclaimer`)
