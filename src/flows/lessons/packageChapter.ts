import { decodeText } from '../../base/text/text'
import { attributeOf, textOf } from '../../base/wire/xml'

export const LINKED_RESOURCE = 'LinkedResource'

/** Reads a `Chapter` element of a lesson package that was unpacked into the folder. */
export function chapterColumns(chapter: Element, folder: string) {
  const type = attributeOf(chapter, 'type')
  const href = textOf(chapter, 'href').trim()
  return {
    ChapterID: attributeOf(chapter, 'id'),
    OrderNumber: attributeOf(chapter, 'OrderNumber'),
    Type: type,
    Href: type === LINKED_RESOURCE ? href : folder + href,
    Title: decodeText(textOf(chapter, 'Title')),
    extension: attributeOf(chapter, 'ext'),
  }
}
