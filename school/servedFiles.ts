import { basename } from 'node:path'
import { type Faults, withFaults } from './faults'
import type { School } from './handler'

/** The default export of a module in `files/`: returns the file at a decoded path, or undefined if the path is not its own. */
type FileSource = (path: string, school: School) => Response | undefined | Promise<Response | undefined>

const sources = Object.entries(import.meta.glob<FileSource>(['./files/*.ts', '!**/*.test.ts'], { eager: true, import: 'default' })).map(
  ([file, find]) => ({ name: basename(file, '.ts'), find }),
)

/** The operations by which faults address the sources. */
export const fileSourceNames = sources.map(({ name }) => name)

/** Answers from the first source that has the requested file. */
export async function serveFile(request: Request, school: School, faults: Faults): Promise<Response | undefined> {
  const path = decodeURIComponent(new URL(request.url).pathname)
  for (const { name, find } of sources) {
    const file = await find(path, school)
    if (file) return withFaults(request, faults, path.endsWith('.zip') ? `${name}.zip` : name, async () => file)
  }
}
