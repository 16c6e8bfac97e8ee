import { endsWithin } from '../time/endsWithin'

/**
 * Settings that a school can change without a new build, in `settings.json` next to the app. The file is public: it must
 * hold no secrets.
 */
export interface Settings {
  /** Host name of the school's platform. */
  serverName: string
  /** Path on the app's origin that proxies to the platform's host; empty to call the host directly. */
  serverPath: string
  /** For a platform whose host browsers cannot reach, like the demo school: its web pages open below `serverPath`, sandboxed. */
  opensPagesBelowServerPath: boolean
  /** URL of the live classroom's socket; empty to use the platform's host. */
  classroomSocket: string
  /** XML namespace of the platform's services, ending in a slash. */
  serviceNamespace: string
  serviceFolder: string
  repositoryFolder: string
  repositorySubFolder: string
  prePackagedFolder: string
  fileUploadService: string
  reportsFolder: string
  helpPath: string
  // URLs of web pages. The app hides a page whose URL is empty.
  privacyPolicy: string
  legalPolicy: string
  // Who helps with the app. The pages leave out what is empty.
  /** Lines of text. */
  supportAddress: string
  supportEmail: string
  /** Toll-free. */
  supportPhone: string
  supportLines: SupportLine[]
  testimonials: Testimonial[]
  /** URL of the external teacher web app; ends in "/?". */
  teacherWebApp: string
  appUpdateAddress: string
  /** URL of the server whose libraries hold the films of lab activities, without a final slash. */
  contentLibrary: string
  pushService: string
  ftpUserName: string
  ftpFolder: string
  /** Public key (PEM) of the reports site, for the values that only that site may read. */
  reportsPublicKey: string
  /** Selects the Android or iOS variant of the device's operations. */
  platform: 'android' | 'ios'
  isZORVThemeRequired: boolean
  isLiveClassRequired: boolean
  isLabactivityRequired: boolean
  isGroupManagement: boolean
  isEndDateNormalizationAddRequired: boolean
  /** For debugging: does not delete reply zips from the server. */
  keepServedZips: boolean
  clientTheme: 'CL1' | 'CL2' | 'CL3'
  bookReader: 'WM1' | 'WM2'
}

/** A telephone line for one region. */
export interface SupportLine {
  region: string
  phone: string
  hours: string
}

/** What a teacher says about the app. */
export interface Testimonial {
  name: string
  /** Subject and school. */
  role: string
  headline: string
  text: string
  /** Out of 5. */
  stars: number
  /** Name of a drawing in `Login/pictures/people.ts`. */
  portrait: string
}

export const defaultSettings: Settings = {
  serverName: '',
  serverPath: '',
  opensPagesBelowServerPath: false,
  classroomSocket: '',
  serviceNamespace: '',
  serviceFolder: 'ZQpymmobileSecured',
  repositoryFolder: 'ZQ_RootRepository',
  repositorySubFolder: 'Ruvo',
  prePackagedFolder: 'PrePackagedMetadataSecured',
  fileUploadService: 'ZORVFileUploadService/ProductManagement.svc/',
  reportsFolder: 'BriselVelmonta',
  helpPath: '/MyWebHelp/vantrel/Default.htm',
  privacyPolicy: '',
  legalPolicy: '',
  supportAddress: '',
  supportEmail: '',
  supportPhone: '',
  supportLines: [],
  testimonials: [],
  teacherWebApp: '',
  appUpdateAddress: '',
  contentLibrary: '',
  pushService: '',
  ftpUserName: '',
  ftpFolder: 'Quiln/ContentPackaging/UploadRepository/',
  reportsPublicKey: '',
  platform: 'android',
  isZORVThemeRequired: true,
  isLiveClassRequired: false,
  isLabactivityRequired: false,
  isGroupManagement: true,
  isEndDateNormalizationAddRequired: false,
  keepServedZips: false,
  clientTheme: 'CL2',
  bookReader: 'WM2',
}

/** A value of the type of each setting, with an entry in each list. */
const examples: Settings = {
  ...defaultSettings,
  supportLines: [{ region: '', phone: '', hours: '' }],
  testimonials: [{ name: '', role: '', headline: '', text: '', stars: 0, portrait: '' }],
}

const STORAGE_KEY = 'device.settings'

/** How long the start waits for fresh settings when a cached copy exists. Settings that arrive later apply from the next page on. */
const REFRESH_TIMEOUT_MS = 1000

export const areSettingsStored = () => localStorage.getItem(STORAGE_KEY) !== null

/** Fetches the settings, falling back on the cached copy. Must run before `readSettings`. */
export async function loadSettings(): Promise<void> {
  const isFirstStart = !areSettingsStored()
  const fetched = fetchSettings()
  if (isFirstStart) return fetched
  const refreshed = fetched.catch(({ message }) => console.warn('The last good settings stay in use:', message))
  await endsWithin(REFRESH_TIMEOUT_MS, refreshed)
}

async function fetchSettings(): Promise<void> {
  const reply = await fetch('settings.json', { cache: 'no-cache' }).catch(() => undefined)
  if (!reply) throw new Error('The first start needs a network connection.')
  const settings = await reply.json().catch(() => undefined)
  if (reply.status === 404) throw new Error('The school has not set up the app yet: its settings are missing.')
  if (!reply.ok || !settings) throw new Error("The school's settings cannot be read. Please check your connection.")
  localStorage.setItem(STORAGE_KEY, JSON.stringify(validated(settings)))
}

/** Validates the settings and throws naming the wrong one, which would otherwise look like an unreachable server. */
function validated(settings: Partial<Settings>): Partial<Settings> {
  for (const [name, example] of Object.entries(examples)) {
    const value = settings[name as keyof Settings]
    const isNeeded = name === 'serverName' || name === 'serviceNamespace'
    if (isNeeded ? !value : value !== undefined && !isLike(value, example))
      throw wrongSetup(`the setting "${name}" is ${isNeeded ? 'missing' : 'wrong'}`)
  }
  const serverPath = (settings.serverPath ?? '').replace(/([^/])$/, '$1/')
  checkIsolation(settings.serverName ?? '', serverPath)
  return { ...settings, serverPath }
}

function isLike(value: unknown, example: unknown): boolean {
  if (Array.isArray(example)) return Array.isArray(value) && value.every(entry => isLike(entry, example[0]))
  if (typeof example !== 'object') return typeof value === typeof example
  return Object.entries(example ?? {}).every(([name, part]) => isLike(Object(value)[name], part))
}

/** Refuses a deployment in which pages of the platform would get the app's origin. The service worker guards only the app's folder. */
function checkIsolation(serverName: string, serverPath: string): void {
  const folder = new URL('./', document.baseURI)
  if (serverName.toLowerCase() === folder.host) throw wrongSetup('the app needs another host than the platform')
  const platform = new URL(serverPath, folder)
  if (platform.origin === folder.origin && !platform.href.startsWith(folder.href))
    throw wrongSetup('the setting "serverPath" leads out of the folder of the app')
}

const wrongSetup = (reason: string) => new Error(`The school has not set up the app correctly: ${reason}.`)

/** Returns the cached settings. The device fetches them before it opens the first screen. */
export const readSettings = (): Settings => ({ ...defaultSettings, ...JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '{}') })

/** Whether the iOS variant of the device's operations is in use. */
export const isIos = () => readSettings().platform === 'ios'
