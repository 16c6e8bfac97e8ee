const depth = (file: string) => file.split('/').length

/** Returns the matching file with the shallowest path. Subfolders often hold other files of the same name or type. */
export const topmostFile = (files: readonly string[], fits: (file: string) => boolean) =>
  files.filter(fits).sort((one, other) => depth(one) - depth(other))[0]

/** Picks the reply's document from the files of its zip. Others of that type may be students' work, so the usual name goes first. */
export const replyFile = (files: readonly string[], extension: '.xml' | '.json') =>
  topmostFile(files, file => `/${file}`.toLowerCase().endsWith(`/responsedata${extension}`)) ??
  topmostFile(files, file => file.toLowerCase().endsWith(extension))
