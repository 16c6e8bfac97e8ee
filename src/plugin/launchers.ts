import { native } from './bridge'

export interface Launchers {
  launchOnlineVirtualClassroom(args: [meeting: readonly [type: string, address: string]]): Promise<void>
  launchAndPrintAssessmentsQuestionPaper(
    args: [paper: readonly [address: string, signOn: string, name: string, testName: string]],
  ): Promise<void>
}

/** Opens an online meeting in its own app. */
export const launchOnlineVirtualClassroom = (meetingType: string, address: string) =>
  native('Downloader', 'launchOnlineVirtualClassroom', [[meetingType, address]])

/** Opens a question paper on the reports site, from where it is printed. Sign-on and name are encrypted for that site. */
export const launchAndPrintAssessmentsQuestionPaper = (address: string, signOn: string, name: string, testName: string) =>
  native('Downloader', 'launchAndPrintAssessmentsQuestionPaper', [[address, signOn, name, testName]])
