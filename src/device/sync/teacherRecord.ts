/*
 * Asks the school for the signed-in teacher's record, unpacks the zip that the reply names, and
 * writes the result into UserDetails and OganizationDetails. A refusal ends this path early with
 * its status, and so does a newer answer that is already stored. Two counters shared by all calls
 * decide which of several overlapping answers may be stored. Reply folders that the teacher's rows
 * no longer name are deleted last, once the write has gone through.
 */
import { DASHBOARD_DATA_WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import { DOWNLOAD_PATH } from '../../base/files/paths'
import { replyFoldersIn } from '../../base/files/replyFoldersIn'
import { detailsOf, organisationOf, storeDetailKeys, type User, userIn, userPackageRequest } from '../../base/packages/userPackage'
import type { ColumnName } from '../../base/schema/schema'
import { rowInsertion } from '../../base/sql/insertion'
import { name, sql } from '../../base/sql/sql'
import { StringToASCII } from '../../base/text/text'
import { readXml } from '../../base/wire/xml'
import { transaction } from '../database/client'
import { readAndDelete } from '../files/downloads'
import { download } from '../files/fileJobs'
import { deleteReplyFolder } from '../files/replyFolders'
import { downloadPathsOf } from '../files/storagePaths'
import { replyFile } from '../files/topmostFile'
import { sendOperation } from '../network/transport'
import { encryptLocal } from '../secrets/encryption'
import { saveSoon } from '../storage/storeBackup'
import { identityOf, readAccount } from './account'
import { deleteAtSchool, replyZipAddress } from './fetchReplyZip'

let requestCount = 0
/**
 * If calls 1 and 2 overlap and 2 stores first, this becomes 2, and call 1 then stops because 1 <
 * 2. If 1 comes first, both store, in order.
 */
let lastStoredRequest = 0

/**
 * Replaces the signed-in teacher's stored details by those that the school has now, and returns the status of its reply.
 * Anything but "S001" is a refusal. Rejects if there is no reply. An answer that later requests have overtaken is not stored.
 */
export async function refreshTeacherRecord(typedPassword?: string): Promise<string> {
  // Taken before the first await, so the numbers follow the order of the calls and not that of the
  // replies.
  const requestNumber = ++requestCount
  const account = await readAccount()
  const teacher = identityOf({ ...account, password: typedPassword ?? account.password })
  const { exception, statusCode, zipFile } = await sendOperation(userPackageRequest(teacher), DASHBOARD_DATA_WEB_SERVICE_METHOD, 1)
  if (exception || !statusCode) throw new Error(exception || 'A page has come in place of the reply.')
  if (statusCode !== 'S001') return statusCode
  const user = await fetchUser(zipFile)
  // Checked after the download, during which a later call may have stored its answer. The number
  // is noted before the write starts, so an older call that gets here during the write gives way
  // too.
  if (requestNumber < lastStoredRequest) return statusCode
  lastStoredRequest = requestNumber
  await storeUser(user, account.userId)
  return statusCode
}

async function fetchUser(zipFile: string): Promise<User> {
  const { zip, extracted: folder } = downloadPathsOf(DOWNLOAD_PATH, zipFile)
  const files = await download({ address: replyZipAddress(zipFile), zip, keepsZip: false, folder })
  // Reached only once the download has succeeded, so a failed one does not remove the zip at the
  // school. Nobody waits for the deletion.
  void deleteAtSchool(zipFile)
  const user = userIn(readXml(await readAndDelete(folder + replyFile(files, '.xml'))), folder)
  if (!user) throw new Error('The package names no teacher.')
  return user
}

/** Writes nothing once the teacher has signed out. */
async function storeUser(user: User, userId: string): Promise<void> {
  const columns = { ...detailsOf(user), SecurityAnswer: await encryptLocal(StringToASCII(user.read('SecurityAnswer'))) }
  const changes = Object.entries(columns).map(([column, value]) => sql`${name(column as ColumnName)} = ${value}`)
  const pictures = sql`select UserImagePath, OrgLogoPath from UserDetails where UserID = ${userId}
    union all select '', OrgLogoPath from OganizationDetails where UserID = ${userId}`
  // The same query runs on both sides of the writes within one transaction, so the two results
  // differ only by what these writes changed.
  const [before, updated, , after] = await transaction([
    pictures,
    sql`update UserDetails set ${changes} where UserID = ${userId} and isUserActive = '1' returning UserID`,
    rowInsertion('OganizationDetails', organisationOf(user)),
    pictures,
  ])
  // No returned row means that no active row matched, so the detail keys stay as they are.
  if (updated?.length) {
    storeDetailKeys(user)
    saveSoon()
  }
  const kept = replyFoldersIn(JSON.stringify(after))
  // If the rows named folders A and B before and name B and C now, only A goes. The set is needed
  // because both tables can name the same logo folder.
  const replaced = new Set(replyFoldersIn(JSON.stringify(before)).filter(folder => !kept.includes(folder)))
  await Promise.all([...replaced].map(deleteReplyFolder))
}
