import { vi } from 'vitest'
import { attributeOf, elementsOf, Xml } from '../base/wire/xml'
import { serveFile } from '../device/files/serve'
import { sendGeneralWebServiceRequest } from '../webservice/request'
import { hndlWSResp, zippedReplyOptions } from '../webservice/zip'
import { deferred } from './deferred'

const ofCourse = { UserID: '501', ClassSectionID: '17901', subjectid: '1701100', SubmittedNoStuds: '6' }
const student = (ScheduleUserID: number, UserFullName: string) => ({
  UserID: '501',
  StudentID: `17901${String(ScheduleUserID).slice(-2)}`,
  ScheduleUserID,
  UserFullName,
  status: 2,
  ResultStat: 'F',
})

/** An assignment and a lab activity of the demo school (Mathematics, VII-A, out of 20), with some of their students. */
export const workToMark = {
  Assignment: [{ ...ofCourse, AssignmentId: '8202', AssignmentName: 'Grandmother&#39;s recipe' }],
  AssignmentReportUserDetails: [student(820202, 'Rohan D&#39;Souza'), student(820204, 'Arjun Rao'), student(820207, 'Zoya Ansari')].map(
    row => ({ ...row, AssignmentId: '8202' }),
  ),
  LabActivity: [{ ...ofCourse, LabActivityId: '8401', LabActivityName: 'Folding fractions' }],
  LabActivityReportUserDetails: [{ ...student(840104, 'Arjun Rao'), LabActivityId: '8401' }],
}

/** Returns the marks and remarks that the demo school holds for a student of VII-A, in Mathematics unless told otherwise. */
export async function marksAtSchool(
  scheduleUserId: string,
  report: 'AssignmentReport' | 'LabActivityReport' = 'AssignmentReport',
  subjectId = '1701100',
) {
  const request = new Xml(
    `<${report}s><${report} userid="501" classSectionId="17901" subjectId="${subjectId}" Status="all" DaysCount="0"/></${report}s>`,
  )
  const content = await hndlWSResp(await sendGeneralWebServiceRequest(request), zippedReplyOptions)
  const entry = elementsOf(content, 'UserDetails').find(element => attributeOf(element, 'ScheduleUserID') === scheduleUserId)
  return entry && [attributeOf(entry, 'MarksSecured'), attributeOf(entry, 'Remarks')]
}

const realFetch = window.fetch.bind(window)
const fetchSpy = vi.spyOn(window, 'fetch')

/** The marks requests that have left the device, in order, as "ScheduleUserID marks". */
export const sentMarks = () =>
  fetchSpy.mock.calls.flatMap(([, init]) => /ScheduleUserId='(\d+)' Marks='(.*?)'/.exec(String(init?.body))?.slice(1).join(' ') ?? [])

/** Holds back the next request that contains the text, on its way to the school or on its way back. */
export function holdNext(part: 'request' | 'reply', containing: string) {
  const held = deferred()
  const released = deferred()
  const hold = () => {
    held.resolve()
    return released.promise
  }
  let isMet = false
  fetchSpy.mockImplementation(async (address, init) => {
    if (isMet || !String(init?.body).includes(containing)) return realFetch(address, init)
    isMet = true
    if (part === 'request') await hold()
    const reply = await realFetch(address, init)
    if (part === 'reply') await hold()
    return reply
  })
  return { isHeld: held.promise, release: released.resolve }
}

/** Loses the next request that contains the text, on its way to the school or on its way back. */
export function loseNext(part: 'request' | 'reply', containing: string): void {
  let isLost = false
  fetchSpy.mockImplementation(async (address, init) => {
    if (isLost || !String(init?.body).includes(containing)) return realFetch(address, init)
    isLost = true
    if (part === 'reply') await realFetch(address, init)
    throw new TypeError('The connection was lost')
  })
}

/** Serves the device's files until the next `resetDevice`, in place of the service worker that page tests lack. */
export function serveDeviceFiles(): void {
  const installed = { active: { state: 'activated' } } as ServiceWorkerRegistration
  registrationSpy.mockResolvedValue(installed)
  readySpy.mockResolvedValue(installed)
  fetchSpy.mockImplementation((address, init) =>
    String(address).includes('/files/storage/') ? serveFile(new Request(address)) : realFetch(address, init),
  )
}

const registrationSpy = vi.spyOn(navigator.serviceWorker, 'getRegistration')
const readySpy = vi.spyOn(navigator.serviceWorker, 'ready', 'get')
