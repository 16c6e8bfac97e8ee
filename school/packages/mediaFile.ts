import { readFile } from 'node:fs/promises'
import { join } from 'node:path'

/** Reads one of the films, sounds, pictures and Devanagari worksheets that were made for the demo. */
export const mediaFile = (name: string) => readFile(join(import.meta.dirname, 'media', name))
