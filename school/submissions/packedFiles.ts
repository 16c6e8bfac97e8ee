import type { ZipContent } from '../zips'

/** A file that travels in the zip, or an entry that is only listed, such as a link. */
export type PackedFile = { name: string; data: string | Uint8Array; isListed?: false } | { name: string; path: string }

/** Returns the lists of paths and names that an attribute holds, with the platform's backslashes, and the files for the zip. */
export function packFiles(folder: string, files: readonly PackedFile[]): { paths: string; names: string; content: ZipContent } {
  const listed = files.filter(file => !('isListed' in file))
  return {
    paths: listed.map(file => ('path' in file ? file.path : `${folder}\\${file.name}`)).join('|'),
    names: listed.map(({ name }) => name).join('|'),
    content: Object.fromEntries(files.flatMap(file => ('data' in file ? [[`${folder}/${file.name}`, file.data]] : []))),
  }
}
