/*
 * Builds the zips below one repository folder at the moment they are requested. The path is cut
 * down to a name, the name selects a builder, and the resulting map of files is zipped. Whatever
 * has no content, be it a foreign path, an unknown id or a missing resource, ends in undefined.
 */
import { testMetadataPackage } from '../content/testMetadataPackage'
import type { School } from '../handler'
import { mediaFile } from '../packages/mediaFile'
import { packageOf } from '../packages/resourcePackages'
import { toolPackageOf } from '../packages/toolPackages'
import { chapterPlaces } from '../world/find'
import { LESSON_IMAGE } from '../world/lessons/lessonDrafts'
import { findResource } from '../world/resourceFiles'
import type { World } from '../world/world'
import { type ZipContent, zipOf } from '../zips'

const FOLDER = '/ZQ_RootRepository/PrePackagedMetadataSecured/'

/**
 * The keys start with "./", which is cut off for the names inside the zip.
 */
const supportingFiles = import.meta.glob<string>('./**/*', {
  base: '../packages/supporting',
  query: '?raw',
  import: 'default',
  eager: true,
})

/** The pre-packaged folder: the zips of resources, tools and each plan's tests, the files that activities share, and the lessons' images. */
export default async function prePackagedZip(path: string, { world }: School): Promise<Response | undefined> {
  const content = path.startsWith(FOLDER) && (await contentOf(path.slice(FOLDER.length), world))
  return content ? new Response(await zipOf(content), { headers: { 'Content-Type': 'application/zip' } }) : undefined
}

async function contentOf(name: string, world: World): Promise<ZipContent | undefined> {
  if (name === 'Supporting Files.zip')
    return Object.fromEntries(Object.entries(supportingFiles).map(([file, text]) => [file.slice(2), text]))
  if (name === 'LessonImages.zip') return lessonImages(world)
  // "TestMetadata/12.zip" gives the folder "TestMetadata" and the id "12". A name that doesn't fit
  // leaves `folder` undefined and falls through to the end.
  const [, folder, id = ''] = /^(\w+)\/(\d+)\.zip$/.exec(name) ?? []
  if (folder === 'LearningToolsResources') return toolPackageOf(world.learningTools, id)
  if (folder === 'TestMetadata') return testMetadataPackage(world, id)
  const placed = folder === 'LearningResources' && findResource(world, id)
  // A resource marked as missing is treated like one that doesn't exist.
  return placed && !placed.resource.isMissing ? packageOf(placed) : undefined
}

/** The pictures that the lessons name. */
async function lessonImages(world: World): Promise<ZipContent> {
  const lessons = chapterPlaces(world).flatMap(({ chapter }) => [chapter.lesson, ...chapter.furtherLessons])
  const markup = lessons.flatMap(({ stages }) => stages.map(({ description }) => description)).join()
  // The set loads a picture once even if several lessons name it. `matchAll` needs the global flag
  // on `LESSON_IMAGE`, whose first group has to be the file name.
  const names = new Set([...markup.matchAll(LESSON_IMAGE)].map(([, name = '']) => name))
  return Object.fromEntries(await Promise.all([...names].map(async name => [name, await mediaFile(name)])))
}
