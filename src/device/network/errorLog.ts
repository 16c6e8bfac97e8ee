/*
 * Uses a folder as the queue of error logs: a report is first stored as a file, then all files go
 * out in one request, and status S001 deletes them. A failure at any step before that leaves the
 * files for the next report.
 */
import { appVersion } from '../../base/settings/identity'
import { xml } from '../../base/wire/xml'
import { storeFile } from '../files/fileJobs'
import { storageRoot } from '../files/storagePaths'
import { deleteStored, filesIn } from '../files/storedFiles'
import { storedValue } from '../storage/storedValues'
import { sendOperation } from './transport'

const folder = () => `${storageRoot()}.QuilnRepository/.ErrorLogs/`

/** Sends error logs to the school. Logs that it does not accept stay on the device and are sent with the next report. */
export async function reportErrors(logs: readonly string[]): Promise<void> {
  await storeFile(`${folder()}${crypto.randomUUID()}.txt`, new Blob([logs.join('\n')]))
  const waiting = await filesIn(folder())
  const { exception, statusCode } = await sendOperation(await errorLogs(waiting))
  if (statusCode !== 'S001') throw new Error(exception || `The school answered with status ${statusCode}.`)
  // Deletes only the files listed before sending; a log stored while the request ran was not in it
  // and has to stay.
  await Promise.all(waiting.map(file => deleteStored(folder() + file.name)))
}

async function errorLogs(files: readonly File[]) {
  const userId = storedValue('serviceAndUser')?.userId ?? ''
  const logs = await Promise.all(
    files.map(async file => {
      // The time at which the log was stored, which can be long before it is sent.
      const time = new Date(file.lastModified).toISOString()
      return xml`<ErrorLog userId="${userId}" time="${time}" version="${appVersion}">${await file.text()}</ErrorLog>`
    }),
  )
  return xml`<ErrorLogs>${logs}</ErrorLogs>`
}
