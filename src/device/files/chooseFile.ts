import { requestUserGesture } from '../shell/userGesture'
import { storeFile } from './fileJobs'
import { CHOSEN, extractedFolder } from './storagePaths'
import { deleteStored } from './storedFiles'

// Beside what students handed in, where no script of a file can run: it may well be theirs.
const folder = () => `${extractedFolder()}/${CHOSEN}`

/** Copies go with the next start of the app: what was to be uploaded is uploaded by then. */
let earlierCopiesGone: Promise<void> | undefined

/** Lets the teacher choose a file of the system and copies it to the files of the app. */
export async function chooseFile(): Promise<{ path: string; size: number } | undefined> {
  const mayAsk = navigator.userActivation?.isActive !== false || (await requestUserGesture('Choose a file', 'It is copied into the app.'))
  const file = mayAsk && (await askForFile())
  if (!file) return
  earlierCopiesGone ??= deleteStored(folder())
  await earlierCopiesGone
  // In a folder of its own: an earlier file of the same name may still wait for its upload.
  const path = `${folder()}/${crypto.randomUUID()}/${file.name}`
  await storeFile(path, file)
  return { path, size: file.size }
}

const askForFile = () =>
  new Promise<File | undefined>(resolve => {
    const input = document.createElement('input')
    input.type = 'file'
    input.onchange = () => resolve(input.files?.[0])
    input.oncancel = () => resolve(undefined)
    input.click()
  })
