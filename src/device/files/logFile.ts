import { pathSegments } from '../../base/files/devicePath'
import { keyedQueue } from '../concurrency/keyedQueue'
import { storageRoot } from './storagePaths'
import { folderIn, storageFolder } from './storedFiles'

const LOG_FILE = 'write.txt'

const inTurn = keyedQueue()

/** Appends a line to the log file. Writes queue, because each one replaces the file with a longer copy. */
export const appendLogLine = (line: string) =>
  inTurn(LOG_FILE, async () => {
    const folder = await folderIn(await storageFolder('files'), pathSegments(storageRoot()), { create: true })
    const file = await folder.getFileHandle(LOG_FILE, { create: true })
    const { size } = await file.getFile()
    const writer = await file.createWritable({ keepExistingData: true })
    await writer.write({ type: 'write', position: size, data: `${line}\n` })
    await writer.close()
  })
