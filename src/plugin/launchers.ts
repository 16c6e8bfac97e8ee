import { native } from './bridge'

interface Launchers {
  launchOnlineVirtualClassroom(args: [meeting: readonly [type: string, address: string]]): Promise<boolean>
  launchAndPrintAssessmentsQuestionPaper(
    args: [paper: readonly [address: string, signOn: string, name: string, testName: string]],
  ): Promise<boolean>
}

interface OtherApps {
  /** The label says what the link is. */
  run(args: [label: string, link: string]): Promise<boolean>
}

declare module './services' {
  interface Services {
    callvenderapp: OtherApps
  }
  interface DownloaderService extends Launchers {}
}

/** Opens another app by the scheme of its links, and hands it values. */
export const launchApp = (scheme: string, values: Record<string, string>) =>
  native('callvenderapp', 'run', ['opening another application', `${scheme}://?${query(values)}`])

/** Not every app reads a "+" as a blank. */
const query = (values: Record<string, string>) => new URLSearchParams(values).toString().replaceAll('+', '%20')

/** Opens an online meeting in its own app. False when the teacher would rather not. */
export const launchOnlineVirtualClassroom = (meetingType: string, address: string) =>
  native('Downloader', 'launchOnlineVirtualClassroom', [[meetingType, address]])

/** Opens a question paper on the reports site, from where it is printed. Sign-on and name are encrypted for that site. */
export const launchAndPrintAssessmentsQuestionPaper = (address: string, signOn: string, name: string, testName: string) =>
  native('Downloader', 'launchAndPrintAssessmentsQuestionPaper', [[address, signOn, name, testName]])
