import { SERVER_ERROR } from '../../base/text/messages'
import { parseJsonTexts } from '../../base/text/text'
import type { Xml } from '../../base/wire/xml'
import { toastedFailure } from '../../plugin/toast'
import { presentContent } from '../../webservice/presentContent'
import { requestJson } from '../../webservice/requestJson'

/** Returns a field of a list entry as text. A missing field is empty. */
export type Entry = (field: string) => string

/**
 * Calls a method whose JSON holds named lists, and returns a function that gives the entries of each. A failed request or
 * unreadable JSON shows a toast and throws.
 */
export async function requestLists(method: string, operation: Xml): Promise<(list: string) => Entry[]> {
  const lists = await requestJson<Record<string, unknown>>(method, operation).catch(() => undefined)
  if (!lists || typeof lists !== 'object') throw toastedFailure(SERVER_ERROR)
  return name => entriesOf(lists[name])
}

/** Fetches a list that always has entries, so that an empty one is a failure too. */
export async function requestEntries(method: string, operation: Xml, listName: string): Promise<Entry[]> {
  const entries = (await requestLists(method, operation))(listName)
  if (!entries.length) throw toastedFailure(SERVER_ERROR)
  return entries
}

/**
 * Returns such a list as the school has it by now, for a save that sends it back. Older values never replace it, since they would undo
 * what a colleague has corrected: if `presentContent` brings nothing, this asks once more, and then fails like any other request.
 */
export async function presentEntries(method: string, operation: Xml, listName: string): Promise<Entry[]> {
  const content = await presentContent(operation, { method, isZipRequired: 0 })
  try {
    const entries = content && entriesOf(parseJsonTexts(content.textContent)[listName])
    if (entries?.length) return entries
  } catch {
    console.info('A list was unreadable, and is asked for again:', listName)
  }
  return requestEntries(method, operation, listName)
}

/** The platform sends a blank text in place of an empty list. */
const entriesOf = (list: unknown): Entry[] => (Array.isArray(list) ? list.map(entry => field => String(entry?.[field] ?? '')) : [])

/** Reads a field that holds "true" or "false", in any letter case. */
export const isSet = (flag: string) => flag.trim().toLowerCase() === 'true'

/** Calls a method that changes something, and returns the `statusCode` of its JSON, if any. A failed request shows a toast and throws. */
export async function requestStatus(method: string, operation: Xml): Promise<string | undefined> {
  try {
    return (await requestJson(method, operation))?.statusCode
  } catch (error) {
    if (error instanceof SyntaxError) return undefined
    throw toastedFailure(SERVER_ERROR)
  }
}
