/*
 * Zips the requested lessons with their chapter entries. The handler checks the teacher and passes
 * both id lists to zipOfAssets, with a packer that holds the world and handles one lesson at a
 * time.
 */
import { chapterElement } from '../../content/listElements'
import { type PackedAsset, zipOfAssets } from '../../content/requestedAssets'
import { handler } from '../../handler'
import { previewedLesson } from '../../packages/previewedLesson'
import { attributes, child } from '../../soap/readers'
import { id, numberListOrNothing } from '../../soap/values'
import { xml } from '../../soap/xml'
import { sentLessons } from '../../tables/lessonMetadata'
import { chapterPlaces, teacherOf } from '../../world/find'
import type { World } from '../../world/world'

const reads = child('package', attributes({ userid: id, assetids: numberListOrNothing, scheduleuserids: numberListOrNothing }))

export default handler({ reads }, ({ userid, assetids, scheduleuserids }, { world }) => {
  teacherOf(world, userid)
  return zipOfAssets(assetids, scheduleuserids, lessonPacker(world), chapters => xml`<Chapters>${chapters}</Chapters>`)
})

/** Each lesson's files lie in a folder named after it. */
const lessonPacker =
  (world: World) =>
  async (lessonId: string, scheduleUserId: string): Promise<PackedAsset | undefined> => {
    // Each lesson is paired with its place because previewedLesson needs both.
    const lessons = chapterPlaces(world).flatMap(place => sentLessons(place.chapter).map(lesson => ({ place, lesson })))
    const found = lessons.find(({ lesson }) => lesson.id === lessonId)
    // Undefined tells the caller of the packer that this id has no lesson.
    if (!found) return undefined
    const { entries, files } = await previewedLesson(found.place, found.lesson)
    const owner = xml`CourseID="${lessonId}" scheduleuserid="${scheduleUserId}"`
    // Entries and file paths must get the same prefix or the entries would point nowhere: in
    // lesson 40, a.html becomes 40/a.html in both. Links keep their address because they do not
    // name a packed file.
    const inFolder = entries.map(entry => (entry.isLink ? entry : { ...entry, href: `${lessonId}/${entry.href}` }))
    return {
      elements: xml`${inFolder.map((entry, index) => chapterElement(entry, index, owner))}`,
      files: Object.fromEntries(Object.entries(files).map(([path, data]) => [`${lessonId}/${path}`, data])),
    }
  }
