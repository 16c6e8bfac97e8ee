import type { ZipContent } from '../zips'
import { Xml, xml } from './xml'

/** A method's result: inline XML, or the content of a zip that the result refers to. */
export type Reply = Xml | { zip: ZipContent; statuses?: Xml }

export const status = (code: string, message: string) => xml`<StatusCode>${code}</StatusCode><StatusMessage>${message}</StatusMessage>`

/** A reply with its data inline. */
export const inline = (data: Xml) => success(0, xml`<ResponseData>${data}</ResponseData>`)

/** A JSON reply. Clients turn "&lt;" into "<" before parsing, so the text must contain neither. */
export const json = (value: unknown) => inline(new Xml(JSON.stringify(value).replace(/[<>&]/g, unicodeEscape)))

/** A JSON reply that is zipped if it is long. */
export function jsonOrZip(value: unknown): Reply {
  const text = JSON.stringify(value)
  return text.length < LONG ? json(value) : { zip: { 'ResponseData.json': text } }
}

/** In characters. Shorter replies are faster inline than with a second request for the zip. */
const LONG = 10_000

/** A reply whose document is in a zip, together with the files that it references. */
export const zip = (document: Xml, files: ZipContent = {}): { zip: ZipContent } => ({
  zip: { 'ResponseData.xml': xml`<ResponseData>${document}</ResponseData>`.text, ...files },
})

/** A zipped reply that has these statuses in place of the usual one. */
export const zipWithStatuses = (document: Xml, statuses: Xml): Reply => ({ ...zip(document), statuses })

export const zipReply = ({ path, size }: { path: string; size: number }, statuses?: Xml) =>
  statuses ? xml`${statuses}<ZipFile>${path}</ZipFile>` : success(1, xml`<ZipFile>${path}</ZipFile>${zipSize(size)}`)

/** The answer names a package of the pre-packaged folder. */
export const prePackaged = (location: Xml, size: number) => xml`${inline(location)}${zipSize(size)}`

const zipSize = (bytes: number) => xml`<ZipFileSizeinBytes>${bytes}</ZipFileSizeinBytes>`

/** A plain text reply. */
export const plain = (text: string) => xml`${text}`

// Always includes a message, because some clients treat an empty one as a failure.
const success = (isZipRequired: 0 | 1, answer: Xml) =>
  xml`${status('S001', 'Success')}<isZipRequired>${isZipRequired}</isZipRequired>${answer}`

const unicodeEscape = (character: string) => `\\u00${character.charCodeAt(0).toString(16)}`
