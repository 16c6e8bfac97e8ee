import { visitorRecord } from '../records'
import type { Reply } from './replies'
import { Xml, xml } from './xml'

/** What all texts for people end with in a visitor's replies. */
export const textEnding = visitorRecord('textEnding', () => ({ text: '' }))

const TEXT_NAMES =
  /(name|title|address|description|message|remarks|feedback|hints|question|subjects|topics|concepts|objectives|outcomes?|resourcesrequired)$/i

/** Clients compare the names of classes and types, and a synchronisation names its tables. */
const MACHINE_NAMES = /type|^(class|section|status)|^(login|user|file)?name$/i

const isText = (name: string) => TEXT_NAMES.test(name) && !MACHINE_NAMES.test(name)

const JSON_TEXT = /(?<=^|<ResponseData>)[{[].*[}\]](?=$|<\/ResponseData>)/s
const ATTRIBUTE = /(?<=\s(\w+)=")[^"]+(?=")/g
const ELEMENT = /(?<=<(text|title|theme|subtheme|subject|concept|description|E\d{4})\b[^<>]*>)[^<]*[^<\s][^<]*(?=<\/\1>)/g
const QUESTION = /(?<=<Question(?:Choice)? [^<>]*><!\[CDATA\[).*?(?=\]\]>)/gs

/** Appends the ending to the texts of a reply and of the documents in its zip. Ids, codes, paths and other values stay. */
export function withTextEnding(reply: Reply, ending: string): Reply {
  if (!ending) return reply
  if (reply instanceof Xml) return new Xml(inDocument(reply.text, ending))
  const files = Object.entries(reply.zip).map(([name, data]) => [name, typeof data === 'string' ? inDocument(data, ending) : data])
  return { ...reply, zip: Object.fromEntries(files) }
}

function inDocument(text: string, ending: string): string {
  if (JSON_TEXT.test(text)) return text.replace(JSON_TEXT, json => inJson(json, ending))
  const { text: escaped } = xml`${ending}`
  return text
    .replace(ATTRIBUTE, (value, name: string) => (name === 'name' || isText(name) ? value + escaped : value))
    .replace(ELEMENT, value => value + escaped)
    .replace(QUESTION, value => (value.startsWith('[{') ? inOptions(value, ending) : value + ending))
}

const inJson = (json: string, ending: string) =>
  JSON.stringify(JSON.parse(json), (name, value) => {
    if (typeof value !== 'string' || !value.trim()) return value
    if (value.startsWith('<metadata>')) return inDocument(value, ending)
    return isText(name) ? value + ending : value
  }).replace(/[<>&]/g, character => `\\u00${character.charCodeAt(0).toString(16)}`)

/** The options of a list on a picture. */
const inOptions = (json: string, ending: string) =>
  JSON.stringify(JSON.parse(json), (name, value) => (name === 'text' ? value + ending : value))
