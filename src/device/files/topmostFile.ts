const depth = (file: string) => file.split('/').length

/** Returns the matching file with the shallowest path. Subfolders often hold other files of the same name or type. */
export const topmostFile = (files: readonly string[], fits: (file: string) => boolean) =>
  files.filter(fits).sort((one, other) => depth(one) - depth(other))[0]

/**
 * Picks the reply's document from the files of its zip. It lies above students' files, which may have any name. Of several on
 * its level, the one with the usual name counts.
 */
export const replyFile = (files: readonly string[], extension: '.xml' | '.json') => {
  const isUsual = (file: string) => `/${file}`.toLowerCase().endsWith(`/responsedata${extension}`)
  return topmostFile([...files.filter(isUsual), ...files], file => file.toLowerCase().endsWith(extension))
}
