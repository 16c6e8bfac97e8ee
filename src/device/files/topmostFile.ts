const depth = (file: string) => file.split('/').length

/** Of the files of a package, the fitting one that lies highest: its folders are full of others with the same name or kind. */
export const topmostFile = (files: readonly string[], fits: (file: string) => boolean) =>
  files.filter(fits).sort((one, other) => depth(one) - depth(other))[0]
