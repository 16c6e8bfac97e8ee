import { native } from './bridge'

interface FileChooser {
  /** Answers with path and size of the chosen file, joined by a comma, or with nothing. */
  nativeAction(args: []): Promise<string>
}

declare module './services' {
  interface Services {
    Test2: FileChooser
  }
}

interface ChosenFile {
  path: string
  /** In bytes. */
  size: number
}

/** Lets the teacher choose a file, and answers with the device's copy of it; without one when the teacher thinks better of it. */
export async function chooseFile(): Promise<ChosenFile | undefined> {
  const answer = await native('Test2', 'nativeAction', [])
  // The name may hold commas too.
  const [, path, size] = /^(.+),(\d+)$/.exec(answer) ?? []
  return path ? { path, size: Number(size) } : undefined
}
