/*
 * Builds packages of a single file: a media file read from disk, a text file with a link's
 * address, or a stub for Flash.
 */
import type { PlacedResource } from '../world/resourceFiles'
import { resourceKinds } from '../world/resourceKinds'
import { mediaFile } from './mediaFile'

const mediaByTitle: Record<string, string> = {
  'Below zero in the mountains': 'integers.mp4',
  'Angles in a kite': 'angles.mp4',
  'A leaf is a kitchen': 'leaf.mp4',
  'From crust to core': 'earth.mp4',
  'Inside the kitchen of a leaf': 'leaf.png',
}

/**
 * The kind decides the name in the package and the title decides the content: the video "Angles in
 * a kite" holds angles.mp4, an unlisted video the fallback.
 */
const media =
  (fallback: string) =>
  async ({ resource }: PlacedResource) => ({
    [resourceKinds[resource.kind].file]: await mediaFile(mediaByTitle[resource.title] ?? fallback),
  })

const address = ({ resource }: PlacedResource) => ({ 'link.txt': resource.link ?? '' })

/** The packages that hold one ready-made file. */
export const plainPackages = {
  video: media('wonder.mp4'),
  sound: media('poem.mp3'),
  picture: media('earth.png'),
  augmentedReality: media('earth.png'),
  link: address,
  model: address,
  // Only the file's signature: no browser plays it.
  flash: () => ({ 'animation.swf': 'FWS' }),
}
