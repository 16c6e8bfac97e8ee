import { EXTRACTED } from './paths'

/** The folders of unpacked replies that a path or markup names. Paths may have their blanks as "%20". */
export const replyFoldersIn = (text: string) =>
  text
    .replaceAll('%20', ' ')
    .split(`${EXTRACTED}/`)
    .slice(1)
    .map(rest => rest.replace(/\/.*/s, ''))
