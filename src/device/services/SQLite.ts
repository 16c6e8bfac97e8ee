/*
 * Hands lists of statements from the pages to the shared database client and returns its promise
 * unchanged.
 */
import type { Services } from '../../plugin/services'
import { database } from '../database/client'

export const SQLite: Services['SQLite'] = {
  transaction: ([statements]) => database().transaction(statements),
  attempt: ([statements]) => database().attempt(statements),
}
