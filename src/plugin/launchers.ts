import { store } from '../base/store/store'
import { native } from './bridge'

interface Launchers {
  launchOnlineVirtualClassroom(args: [meeting: readonly [type: string, address: string]]): Promise<boolean>
  launchAndPrintAssessmentsQuestionPaper(
    args: [paper: readonly [address: string, signOn: string, name: string, testName: string]],
  ): Promise<boolean>
}

interface OtherApps {
  run(args: [label: string, link: string]): Promise<boolean>
}

declare module './services' {
  interface Services {
    callvenderapp: OtherApps
  }
  interface DownloaderService extends Launchers {}
}

/** Hands a link to the browser or to the app of its scheme. `label` describes it. */
export const openInOtherApp = (label: string, link: string) => native('callvenderapp', 'run', [label, link])

/** Opens another app by its URL scheme, passing the values as a query. Not used by the app. */
export const launchApp = (scheme: string, values: Record<string, string>) =>
  openInOtherApp('opening another application', `${scheme}://?${query(values)}`)

/** Builds a query with "%20" for spaces, since not every app decodes "+". */
const query = (values: Record<string, string>) => new URLSearchParams(values).toString().replaceAll('+', '%20')

/** Opens the sibling app for a class, given as a Roman numeral. Not used by the app. */
export const StartGlimmerfold = (numeral: string) => launchApp('glimmerfold', { class: numeral, server: store.get('ServerURL') })

/** Opens an online meeting in its own app. Returns false if the teacher declines. */
export const launchOnlineVirtualClassroom = (meetingType: string, address: string) =>
  native('Downloader', 'launchOnlineVirtualClassroom', [[meetingType, address]])

/** Opens a question paper on the reports site for printing. `signOn` and `name` must be encrypted for that site. */
export const launchAndPrintAssessmentsQuestionPaper = (address: string, signOn: string, name: string, testName: string) =>
  native('Downloader', 'launchAndPrintAssessmentsQuestionPaper', [[address, signOn, name, testName]])
