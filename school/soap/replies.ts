import type { ZipContent } from '../zips'
import { Xml, xml } from './xml'

/** What stands in the result of a method, or what is to lie in a zip that the result names. */
export type Reply = Xml | { zip: ZipContent }

export const status = (code: string, message: string) => xml`<StatusCode>${code}</StatusCode><StatusMessage>${message}</StatusMessage>`

/** The answer stands in the reply itself. */
export const inline = (data: Xml) => success(0, xml`<ResponseData>${data}</ResponseData>`)

/** The answer is a JSON text. Readers take "&lt;" for "<" before they parse it, so neither may stand in it. */
export const json = (value: unknown) => inline(new Xml(JSON.stringify(value).replace(/[<>&]/g, unicodeEscape)))

/** The same for answers of any size: a long one comes in a zip. */
export function jsonOrZip(value: unknown): Reply {
  const text = JSON.stringify(value)
  return text.length < LONG ? json(value) : { zip: { 'ResponseData.json': text } }
}

/** In characters. Below it, one way there and back is faster than a small download. */
const LONG = 10_000

/** The answer is a document in a zip, next to the files that it names. */
export const zip = (document: Xml, files: ZipContent = {}): Reply => ({
  zip: { 'ResponseData.xml': xml`<ResponseData>${document}</ResponseData>`.text, ...files },
})

export const zipReply = ({ path, size }: { path: string; size: number }) => success(1, xml`<ZipFile>${path}</ZipFile>${zipSize(size)}`)

/** The answer names a package of the pre-packaged folder. */
export const prePackaged = (location: Xml, size: number) => xml`${inline(location)}${zipSize(size)}`

const zipSize = (bytes: number) => xml`<ZipFileSizeinBytes>${bytes}</ZipFileSizeinBytes>`

/** The result is a text and nothing more. */
export const plain = (text: string) => xml`${text}`

// Never without a message: some readers take an empty one for a failure.
const success = (isZipRequired: 0 | 1, answer: Xml) =>
  xml`${status('S001', 'Success')}<isZipRequired>${isZipRequired}</isZipRequired>${answer}`

const unicodeEscape = (character: string) => `\\u00${character.charCodeAt(0).toString(16)}`
