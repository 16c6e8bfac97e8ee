const depth = (file: string) => file.split('/').length

/** Returns the matching file with the shallowest path. Subfolders often hold other files of the same name or type. */
export const topmostFile = (files: readonly string[], fits: (file: string) => boolean) =>
  files.filter(fits).sort((one, other) => depth(one) - depth(other))[0]
