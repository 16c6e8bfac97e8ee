/*
 * Carries the two requests by which the page reads and rewrites who has a schedule. Both take the
 * schedule from the store through one shared attribute builder and unpack the reply before using
 * it. The list becomes plain student records, while the rewrite hands back the confirmation
 * element, from which the caller updates the device.
 */
import { store } from '../../../base/store/store'
import { attributeOf, elementsOf, xml } from '../../../base/wire/xml'
import { assignOutcome } from '../../../flows/assigning/assignReply'
import { toastedFailure } from '../../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, isRequestFailure } from '../../../webservice/zip'
import { replyOptions } from '../scheduleSteps'

export interface ScheduleStudent {
  id: string
  name: string
  isAssigned: boolean
}

/** Asks for the section's students, and whether each has the stored schedule. */
export async function sendWSForManageAddUserRep(): Promise<ScheduleStudent[]> {
  const reply = await sendGeneralWebServiceRequest(
    xml`<GetUsersForAssignReqForAddings><GetUsersForAssignReqForAdding ${scheduleAttributes()}/></GetUsersForAssignReqForAddings>`,
  )
  // Only a Selected of "1" marks a student as assigned; any other value leaves the student
  // unassigned.
  return elementsOf(await hndlWSResp(reply, replyOptions), 'User').map(user => ({
    id: attributeOf(user, 'Id'),
    name: attributeOf(user, 'Name'),
    isAssigned: attributeOf(user, 'Selected') === '1',
  }))
}

/** Gives the schedule exactly these students and returns the school's confirmation. Shows a toast and throws without one. */
export async function sendReqToAddUserIds(studentIds: readonly string[]): Promise<Element> {
  const reply = await sendGeneralWebServiceRequest(
    xml`<AddUsers><AddUser ${scheduleAttributes()} UserIds="${studentIds.join(',')}" Type="Test"/></AddUsers>`,
  )
  const content = await hndlWSResp(reply, replyOptions).catch(error => {
    // Only a failed request gets this toast. Another error passes on unchanged, so that it is not
    // mistaken for missing data.
    throw isRequestFailure(error) ? toastedFailure('No data please try again later') : error
  })
  if (assignOutcome(content) !== 'assigned') throw toastedFailure('Users cudnt be added')
  return content
}

/**
 * A function, because the keys are read anew for each request and so follow a change made while
 * the page is open.
 */
const scheduleAttributes = () =>
  xml`UserId="${store.get('UserID')}" ClassSectionId="${store.get('ClassSectionId')}" SubjectId="${store.get('subjectId')}" ScheduleId="${store.get('scheduleId')}"`
