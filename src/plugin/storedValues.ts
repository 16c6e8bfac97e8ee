import { isIos } from '../base/settings/settings'
import { store } from '../base/store/store'
import { native } from './bridge'

/** The platform URLs and folders that the device's background services use. */
export interface ServerConfiguration {
  endpoint: string
  repositoryBase: string
  downloadFolder: string
  repositoryFolder: string
  prePackagedBase: string
}

/** The teacher's details that are passed to companion apps and web modules. */
export interface HandOff {
  serverHost: string
  returnPage: string
  bookReader: string
  schoolCode: string
  userName: string
  serviceHost: string
  webUserId: string
  bookId: string
  reportsFolder: string
}

/** The endpoint and user for the device's synchronisation requests. */
export interface ServiceAndUser {
  method: string
  endpoint: string
  parameterName: string
  userId: string
  organizationId: string
}

export interface UsageModule {
  moduleName: string
  moduleId: string
  parentId: string
}

/** Identifies the class, period and device in live classroom messages. */
export interface LiveClassIdentity {
  TeacherConnect_BusinessIdentifier: string
  TeacherConnect_LessonPlanAssetId: string
  TeacherConnect_ScheduleDetailId: string
  /** The device's own id at the classroom socket. */
  clientId: string
}

export interface StoreServerConfigDetailsForService {
  StoreServerConfigDetailsForService(
    args: [endpoint: string, repositoryBase: string, downloadFolder: string, repositoryFolder: string, prePackagedBase: string],
  ): Promise<void>
}

interface StoreToSharedPreferences {
  StoreRedirection(
    args: [
      serverHost: string,
      returnPage: string,
      bookReader: string,
      schoolCode: string,
      userName: string,
      serviceHost: string,
      webUserId: string,
      bookId: string,
      reportsFolder: string,
    ],
  ): Promise<void>
  StoreServiceAndUserDetails(
    args: [method: string, endpoint: string, parameterName: string, userId: string, organizationId: string],
  ): Promise<void>
  ModuleCodes(args: [modules: Record<string, UsageModule>]): Promise<void>
  UserLoginDetails(args: [userId: string, isSignedIn: '0' | '1']): Promise<void>
  StoreTermsConditionURL(args: [address: string]): Promise<void>
  StorePushNotificationRestServiceDetails(args: [address: string, applicationCode: string]): Promise<void>
}

interface UploadFTPPlugin {
  ConfigFTP(args: [host: string, userName: string, folder: string]): Promise<void>
}

type IdentityArgs = [classSectionName: string, lessonPlanAssetId: string, scheduleDetailId: string]

interface GetSharedPrefValues {
  Set_Teacher_Business_Id(args: IdentityArgs): Promise<void>
  Get_Teacher_Business_Id(args: [0]): Promise<LiveClassIdentity>
}

interface GetUserDefaultValues {
  setStoredValues(args: IdentityArgs): Promise<void>
  getStoredValues(args: [0]): Promise<LiveClassIdentity>
}

declare module './services' {
  interface Services {
    GetSharedPrefValues: GetSharedPrefValues
    GetUserDefaultValues: GetUserDefaultValues
    StoreServerConfigDetailsForService: StoreServerConfigDetailsForService
    StoreToSharedPreferences: StoreToSharedPreferences
    UploadFTPPlugin: UploadFTPPlugin
  }
}

/** Stores the server configuration on the device. Does nothing on iOS, whose services need none. */
export async function StoreServerConfigDetailsForService(configuration: Omit<ServerConfiguration, 'prePackagedBase'>): Promise<void> {
  if (isIos()) return
  const { endpoint, repositoryBase, downloadFolder, repositoryFolder } = configuration
  await native('StoreServerConfigDetailsForService', 'StoreServerConfigDetailsForService', [
    endpoint,
    repositoryBase,
    downloadFolder,
    repositoryFolder,
    store.get('PrePackagedContentRepository'),
  ])
}

/** Stores the file server of uploads on the device; Android only. There is no password, because the settings are public. */
export async function ConfigFTP(): Promise<void> {
  if (!isIos()) await native('UploadFTPPlugin', 'ConfigFTP', [store.get('FTPServerName'), store.get('FTPusername'), store.get('FTPFolder')])
}

/** Stores the details for companion apps and web modules, and no other values. */
export const setSharedPreferences = (handOff: HandOff) =>
  native('StoreToSharedPreferences', 'StoreRedirection', [
    handOff.serverHost,
    handOff.returnPage,
    handOff.bookReader,
    handOff.schoolCode,
    handOff.userName,
    handOff.serviceHost,
    handOff.webUserId,
    handOff.bookId,
    handOff.reportsFolder,
  ])

export const setServiceAndUserDetails = ({ method, endpoint, parameterName, userId, organizationId }: ServiceAndUser) =>
  native('StoreToSharedPreferences', 'StoreServiceAndUserDetails', [method, endpoint, parameterName, userId, organizationId])

/** Stores the modules whose usage is tracked, by page key. */
export const setModuleCodes = (modules: Record<string, UsageModule>) => native('StoreToSharedPreferences', 'ModuleCodes', [modules])

export const setUserLoginDetails = (userId: string, isSignedIn: boolean) =>
  native('StoreToSharedPreferences', 'UserLoginDetails', [userId, isSignedIn ? '1' : '0'])

export const setTermsURLToSharedPreferences = (address: string) => native('StoreToSharedPreferences', 'StoreTermsConditionURL', [address])

export const setPushNotificationRestServiceDetails = (address: string, applicationCode: string) =>
  native('StoreToSharedPreferences', 'StorePushNotificationRestServiceDetails', [address, applicationCode])

/** Stores the period whose live class is starting. */
export const setLiveClassIdentity = (...identity: IdentityArgs) =>
  isIos() ? native('GetUserDefaultValues', 'setStoredValues', identity) : native('GetSharedPrefValues', 'Set_Teacher_Business_Id', identity)

export const getLiveClassIdentity = () =>
  isIos() ? native('GetUserDefaultValues', 'getStoredValues', [0]) : native('GetSharedPrefValues', 'Get_Teacher_Business_Id', [0])
