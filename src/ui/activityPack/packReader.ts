/*
 * Turns the XML of a pack into plain data: metadata, tabs, pages and their content blocks. Control
 * descends from the root through tabs and items, drops those not visible to students, and hands
 * each child of an item to a reader chosen by its element name. There is one table of readers for
 * each level of nesting, so a name can change its meaning deeper down: a text is shown content in
 * a question but a written answer in feedback.
 */
import { decodeText } from '../../base/text/text'
import { attributeOf, markupAttributeOf, readXml } from '../../base/wire/xml'
import type { Block, MediaFile, Pack, PackPage, PackTab } from './pack'
import { readDataTable, readObservationTable, readSensorTable } from './packGrids'

/**
 * Compared exactly with the tab's name, hence the two spellings of one name. Such a tab is still
 * read and keeps its place among the tabs; only isOffered becomes false.
 */
const TABS_NOT_OFFERED = ['Record book', 'Record Book', 'Assessment', 'question', 'Response']

/** Reads a pack file or a student's copy, without what students may not see. Throws `UnreadableXml`. */
export function readPack(text: string): Pack {
  const root = readXml(text).documentElement
  // A student's copy has no manifest: its content lies directly under the root.
  const [manifest = root] = childrenOf(root, 'activitymanifest')
  // Looks through all metadata elements and takes the first match; a missing field is treated as
  // empty text.
  const field = (name: string) => {
    const [element] = childrenOf(manifest, 'metadata').flatMap(metadata => childrenOf(metadata, name))
    return decodeText(element?.textContent ?? '').trim()
  }
  return {
    metadata: {
      title: field('title'),
      duration: field('duration'),
      class: field('class'),
      ancillarysubjects: field('ancillarysubjects'),
      subject: field('subject'),
      skillset: field('skillset'),
    },
    tabs: childrenOf(manifest, 'learning-activity').filter(isVisible).map(readTab),
  }
}

/**
 * Matches direct children only, so an element of the same name nested deeper is not picked up. A
 * namespace prefix makes no difference to the local name.
 */
const childrenOf = (parent: Element, name: string) => [...parent.children].filter(child => child.localName === name)

const isVisible = (element: Element) => ['All', 'student'].includes(attributeOf(element, 'visibility'))

function readTab(tab: Element): PackTab {
  const name = attributeOf(tab, 'name')
  const items = childrenOf(tab, 'item').filter(isVisible)
  // Keeps the document's order within a type. An item of a type that is not asked for below ends
  // up in neither list.
  const pagesOfType = (type: string) => items.filter(item => attributeOf(item, 'type') === type).map(readPage)
  return {
    id: attributeOf(tab, 'identifier'),
    name,
    isOffered: !TABS_NOT_OFFERED.includes(name),
    pages: pagesOfType('Normal'),
    highlights: pagesOfType('Highlight'),
  }
}

const readPage = (item: Element): PackPage => ({
  title: attributeOf(item, 'title'),
  isListed: attributeOf(item, 'iscase') === 'true',
  blocks: blocksOf(item, inItem),
})

/** The readers of an element's children, by name. Other children, such as hints, are not shown. */
type Readers = Record<string, (element: Element) => Block | Block[]>

/**
 * Object.hasOwn keeps an element named like an inherited property, such as constructor, from being
 * called as a reader. A child without a reader gives an empty array, and flatMap joins single
 * blocks and arrays into one flat list in document order.
 */
const blocksOf = (parent: Element, readers: Readers): Block[] =>
  [...parent.children].flatMap(child => (Object.hasOwn(readers, child.localName) && readers[child.localName]?.(child)) || [])

const textAndMedia: Readers = {
  text: text => ({ kind: 'text', markup: text.textContent }),
  resource: resource => ({ kind: 'resource', files: [...resource.children].filter(isKnownEntry).map(readFile) }),
}

const inFeedback: Readers = {
  text: text => ({ kind: 'writtenAnswer', id: attributeOf(text, 'identifier'), text: text.textContent.trim() }),
  file: file => ({
    kind: 'answerFile',
    id: attributeOf(file, 'identifier'),
    name: attributeOf(file, 'name'),
    url: attributeOf(file, 'url'),
  }),
  table: readDataTable,
  observationtable: readObservationTable,
  device: readSensorTable,
}

const inQuestion: Readers = { ...textAndMedia, feedback: feedback => blocksOf(feedback, inFeedback) }

/**
 * Includes the readers of a question, so text, media and feedback may also lie directly in a
 * response. A nested question leaves no level of its own: its blocks join the same list.
 */
const inResponse: Readers = { ...inQuestion, question: question => blocksOf(question, inQuestion) }

const inItem: Readers = {
  ...textAndMedia,
  link: link => ({
    kind: 'link',
    nameMarkup: markupAttributeOf(link, 'name'),
    url: attributeOf(link, 'url'),
    descriptionMarkup: markupAttributeOf(link, 'description'),
  }),
  // Any type but Normal makes a gallery. Unlike the entries of a resource, these files are not
  // filtered by type.
  list: list => ({ kind: attributeOf(list, 'type') === 'Normal' ? 'tiles' : 'gallery', files: childrenOf(list, 'file').map(readFile) }),
  response: response => blocksOf(response, inResponse),
}

/**
 * A word must match as a whole, while a dot may stand anywhere: image and .pdf pass, hint does
 * not.
 */
const isKnownEntry = (entry: Element) => /^(image|audio|video|download)$|\./.test(attributeOf(entry, 'type'))

/**
 * An empty or unreadable size gives 0 or NaN, and both become undefined, so a size of 0 counts as
 * not given.
 */
const readFile = (file: Element): MediaFile => ({
  type: GetMediaType(attributeOf(file, 'type')),
  url: attributeOf(file, 'url'),
  name: attributeOf(file, 'name'),
  width: Number(attributeOf(file, 'width')) || undefined,
  height: Number(attributeOf(file, 'height')) || undefined,
})

/** Maps a type's name or an extension with its dot to a media type. Files of other types are offered like downloads. */
function GetMediaType(type: string): MediaFile['type'] {
  if (/^(audio|\.(wav|midi?|wma|mp3|ogg|rma))$/i.test(type)) return 'audio'
  if (/^(video|\.(avi|mp4|divx|wmv|dat|mpe?g|swf|flv|mov|asf))$/i.test(type)) return 'video'
  // What matched nothing above ends here: .JPG gives image whatever its case, .pdf gives download.
  return /^(image|\.(png|jpe?g|bmp|gif))$/i.test(type) ? 'image' : 'download'
}
