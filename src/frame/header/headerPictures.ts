import { fileAddress, fullPath } from '../../base/files/devicePath'
import { store } from '../../base/store/store'

/** Thumbnail height; enough for high-density screens. */
const HEIGHT_PX = 108

/** Returns the cached thumbnail as a data URL, or the file's URL if there is none. */
export const pictureAddress = (path: string) => cachedThumbnails()[path] ?? fileAddress(fullPath(path))

/**
 * Caches thumbnails of the header's pictures in the store, so that they appear with the page instead of loading at every
 * page change. An unreadable picture is retried by the next page.
 */
export async function cacheHeaderPictures(paths: readonly string[]): Promise<void> {
  const present = cachedThumbnails()
  if (paths.every(path => path in present)) return
  const made = await Promise.allSettled(paths.map(async path => [path, present[path] ?? (await thumbnailOf(path))] as const))
  store.set('headerPictures', JSON.stringify(Object.fromEntries(made.flatMap(copy => (copy.status === 'fulfilled' ? [copy.value] : [])))))
}

const cachedThumbnails = (): Record<string, string> => JSON.parse(store.get('headerPictures') || '{}')

async function thumbnailOf(path: string): Promise<string> {
  const picture = new Image()
  picture.src = fileAddress(fullPath(path))
  await picture.decode()
  const canvas = document.createElement('canvas')
  canvas.height = HEIGHT_PX
  canvas.width = (picture.width * HEIGHT_PX) / picture.height
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/webp', 0.85)
}
