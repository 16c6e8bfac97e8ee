/*
 * Keeps what the pages tell the device for later use: server addresses, hand-off details, the
 * signed-in user and the current period. Most methods give names to the entries of an array and
 * store them as one value under a fixed key. A change of sign-in does more, as it also updates the
 * user's row and may stop background work. The period goes to the socket's identity instead of the
 * stored values.
 */
import { sql } from '../../base/sql/sql'
import type { Services } from '../../plugin/services'
import { signOutOfClassroom } from '../socket/classroom'
import { changeIdentity, identity } from '../socket/identity'
import { saveStore } from '../storage/storeBackup'
import { removeValue, storeValue } from '../storage/storedValues'
import { stopClassDownload } from '../sync/classDownload'
import { stopSynchronising } from '../sync/synchronisation'

export const StoreServerConfigDetailsForService: Services['StoreServerConfigDetailsForService'] = {
  async StoreServerConfigDetailsForService([endpoint, repositoryBase, downloadFolder, repositoryFolder, prePackagedBase]) {
    // The entries have no names on the way here, so their order in the parameter list has to match
    // the caller's. The same holds for the other methods that take arrays.
    storeValue('server', { endpoint, repositoryBase, downloadFolder, repositoryFolder, prePackagedBase })
  },
}

export const StoreToSharedPreferences: Services['StoreToSharedPreferences'] = {
  async StoreRedirection([serverHost, returnPage, bookReader, schoolCode, userName, serviceHost, webUserId, bookId, reportsFolder]) {
    storeValue('handOff', { serverHost, returnPage, bookReader, schoolCode, userName, serviceHost, webUserId, bookId, reportsFolder })
  },
  async StoreServiceAndUserDetails([method, endpoint, parameterName, userId, organizationId]) {
    storeValue('serviceAndUser', { method, endpoint, parameterName, userId, organizationId })
  },
  ModuleCodes: async ([modules]) => storeValue('modules', modules),
  async UserLoginDetails([userId, isSignedIn]) {
    // An event left from before this sign-in or sign-out no longer applies.
    removeValue('accountEvent')
    // Only the text '0' means signed out. Any other value is written to the row as it is and
    // leaves the secrets alone.
    const isSignedOut = isSignedIn === '0'
    // The device may change hands after a sign-out. The next sign-in brings both secrets anew.
    const secrets = isSignedOut ? sql`, Password = '', SecurityAnswer = ''` : sql``
    // The row is saved before anything is stopped, so the sign-out is already recorded if one of
    // the stops fails.
    await saveStore([sql`update UserDetails set isUserActive = ${isSignedIn}${secrets} where UserID = ${userId}`])
    // The three stops run side by side, and the page gets its answer once all have finished or one
    // has failed.
    if (isSignedOut) await Promise.all([stopSynchronising(), stopClassDownload(), signOutOfClassroom()])
  },
  StoreTermsConditionURL: async ([address]) => storeValue('termsAddress', address),
  StorePushNotificationRestServiceDetails: async ([address, applicationCode]) =>
    storeValue('pushRegistration', { address, applicationCode }),
}

export const UploadFTPPlugin: Services['UploadFTPPlugin'] = {
  ConfigFTP: async ([host, userName, folder]) => storeValue('fileServer', { host, userName, folder }),
}

/**
 * The class section's name serves as the business identifier. The order of the parameters is that
 * of the arrays from the pages, which are spread into them.
 */
const storeIdentity = (classSectionName: string, lessonPlanAssetId: string, scheduleDetailId: string) =>
  changeIdentity({
    TeacherConnect_BusinessIdentifier: classSectionName,
    TeacherConnect_LessonPlanAssetId: lessonPlanAssetId,
    TeacherConnect_ScheduleDetailId: scheduleDetailId,
  })

/**
 * This service and the one below differ only in their method names. They share one identity, so a
 * period set through either is returned by both.
 */
export const GetSharedPrefValues: Services['GetSharedPrefValues'] = {
  Set_Teacher_Business_Id: async period => storeIdentity(...period),
  Get_Teacher_Business_Id: async () => identity(),
}

export const GetUserDefaultValues: Services['GetUserDefaultValues'] = {
  setStoredValues: async period => storeIdentity(...period),
  getStoredValues: async () => identity(),
}
