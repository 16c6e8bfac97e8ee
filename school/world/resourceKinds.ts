/*
 * Gives each kind of resource its type, subtype and start file. `resourcePath` reads `file` from
 * this table as the last part of a path, so a change here moves the place where a package is
 * looked for.
 */
import type { ResourceKind } from './types/resourceTypes'

/**
 * Labelled tuples keep the table below to one line an entry; `kind` gives their parts names.
 */
type Type = readonly [id: string, name: string]
type SubType = readonly [id: string, name: string, code: string]

/**
 * Flattens the two tuples into one record. `workBookType` stays an empty string unless an entry
 * passes it, as `book` does with "Ebook" and `model` with "3D".
 */
const kind = ([typeId, typeName]: Type, [subTypeId, subTypeName, subTypeCode]: SubType, file: string, workBookType = '') => ({
  typeId,
  typeName,
  subTypeId,
  subTypeName,
  subTypeCode,
  /** The file of the package that opens first. */
  file,
  workBookType,
})

/**
 * These three types are constants because several kinds share them; types with a single kind are
 * written in place.
 */
const DOCUMENT: Type = ['2', 'Document']
const INTERACTIVITY: Type = ['3', 'Interactivity']
const AUGMENTED_REALITY: Type = ['8', 'Augmented Reality']

/** How the platform classifies each kind of resource. */
export const resourceKinds: Record<ResourceKind, ReturnType<typeof kind>> = {
  video: kind(['1', 'Video'], ['11', 'MP4', 'AS010'], 'film.mp4'),
  worksheet: kind(DOCUMENT, ['21', 'PDF', 'AS020'], 'worksheet.pdf'),
  presentation: kind(DOCUMENT, ['22', 'PPT', 'AS021'], 'slides.pptx'),
  activity: kind(INTERACTIVITY, ['31', 'HTML', 'AS030'], 'index.html'),
  flash: kind(INTERACTIVITY, ['32', 'Flash', 'AS031'], 'animation.swf'),
  book: kind(['4', 'Ebook'], ['41', 'Ebook', 'AS001'], 'book.html', 'Ebook'),
  workbook: kind(DOCUMENT, ['23', 'Workbook', 'RAB002'], 'workbook.pdf'),
  sound: kind(['5', 'Audio'], ['51', 'MP3', 'AS050'], 'sound.mp3'),
  picture: kind(['6', 'Image'], ['61', 'PNG', 'AS060'], 'picture.png'),
  link: kind(['7', 'Web link'], ['71', 'Link', 'AS070'], 'link.txt'),
  augmentedReality: kind(AUGMENTED_REALITY, ['81', 'Scene', 'ARC002-Scene'], 'picture.png'),
  model: kind(AUGMENTED_REALITY, ['82', 'Model', 'ARC003-Model'], 'link.txt', '3D'),
  flashCard: kind(AUGMENTED_REALITY, ['83', 'Flash card', 'ARC001-FlashCard'], 'index.html'),
}
