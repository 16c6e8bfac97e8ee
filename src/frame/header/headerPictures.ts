import { fileAddress } from '../../base/files/devicePath'
import { store } from '../../base/store/store'

/** Enough for the sharpest screens. */
const HEIGHT = 108

/** Where the picture is found: in the small copy, which shows with the page itself, or else in the file. */
export const pictureAddress = (path: string) => copies()[path] ?? fileAddress(store.get('appDirectoryName') + path)

/**
 * Keeps small copies of the pictures that the header shows now: files would arrive later than the page, and be read at
 * every change of page. Where one cannot be read, the next page tries again.
 */
export async function cacheHeaderPictures(paths: readonly string[]): Promise<void> {
  const present = copies()
  if (paths.every(path => path in present)) return
  const made = await Promise.allSettled(paths.map(async path => [path, present[path] ?? (await copyOf(path))] as const))
  store.set('headerPictures', JSON.stringify(Object.fromEntries(made.flatMap(copy => (copy.status === 'fulfilled' ? [copy.value] : [])))))
}

const copies = (): Record<string, string> => JSON.parse(store.get('headerPictures') || '{}')

async function copyOf(path: string): Promise<string> {
  const picture = new Image()
  picture.src = fileAddress(store.get('appDirectoryName') + path)
  await picture.decode()
  const canvas = document.createElement('canvas')
  canvas.height = HEIGHT
  canvas.width = (picture.width * HEIGHT) / picture.height
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/webp', 0.85)
}
