import { requestUserGesture } from '../shell/userGesture'
import { storeFile } from './fileJobs'
import { CHOSEN, extractedFolder } from './storagePaths'
import { deleteStored } from './storedFiles'

// Inside the folder of untrusted files, where scripts are blocked: the chosen file may be a student's.
const folder = () => `${extractedFolder()}/${CHOSEN}`

/** Copies from earlier runs of the app are deleted on first use; their uploads are over by then. */
let oldCopiesDeleted: Promise<void> | undefined

/** Opens the system's file chooser and copies the chosen file into the app's storage. */
export async function chooseFile(): Promise<{ path: string; size: number } | undefined> {
  const mayAsk = navigator.userActivation?.isActive !== false || (await requestUserGesture('Choose a file', 'It is copied into the app.'))
  const file = mayAsk && (await askForFile())
  if (!file) return
  oldCopiesDeleted ??= deleteStored(folder())
  await oldCopiesDeleted
  // Each copy gets its own folder, since an earlier file with the same name may still be waiting for its upload.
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
