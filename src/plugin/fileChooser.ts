import { native } from './bridge'

interface FileChooser {
  /** Returns "path,size" of the chosen file, or "" if the teacher cancels. */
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

/** Opens the file chooser and returns the app's copy of the chosen file, or undefined if the teacher cancels. */
export async function chooseFile(): Promise<ChosenFile | undefined> {
  const answer = await native('Test2', 'nativeAction', [])
  // The name may hold commas too.
  const [, path, size] = /^(.+),(\d+)$/.exec(answer) ?? []
  return path ? { path, size: Number(size) } : undefined
}
