/*
 * One test goes through the teacher's notifications: it reads, deletes and follows them to the
 * pages they lead to, and ends by joining a meeting. The counts build on one another, so a step
 * that opens or deletes one more notification changes the numbers after it.
 */
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

test('a teacher reads and deletes notifications, and joins the meeting that one of them announces', async ({ teacher, page }) => {
  const { notifications, screen } = teacher
  // Ten are unread. The bell shows '9+' above nine, and two digits such as '09' below that.
  await teacher.button('Notifications, 9+ unread').tap()
  await teacher.standsOn('notification')
  await expect(screen.getByText('Total: 25 Unread: 10')).toBeVisible()
  await notifications.scrollsThrough(25)

  await notifications.opens("Parents' evening on Friday", 'notificationDetails')
  await expect(screen.getByRole('listitem').filter({ hasText: 'the attendance register' })).toBeVisible()
  await teacher.button('Back').tap()
  await teacher.standsOn('notification')

  await screen.getByRole('checkbox', { name: 'हिंदी कविता पाठ' }).check()
  await screen.getByRole('checkbox', { name: 'Our privacy notice' }).check()
  await screen.getByRole('button', { name: 'Delete', exact: true }).tap()
  await teacher.confirms()
  await teacher.reads('Selected notifications deleted successfully')
  // Two of 25 are deleted, which leaves 23. Unread falls from 10 to 7: one was opened and two were
  // deleted.
  await expect(screen.getByText('Total: 23 Unread: 7')).toBeVisible()
  // The bell moves with the openings here: 09 after the first, then 08 and 07 after the next two.
  await notifications.seesUnreadOnBell('09')
  await notifications.scrollsThrough(23)

  await notifications.opens('VII-A has handed in', 'ManageTestScheduleUser')
  await expect(teacher.hub.student('Ananya Iyer')).toBeVisible()
  await teacher.button('Notifications, 08 unread').tap()
  await teacher.standsOn('notification')

  await notifications.opens('Online class today', 'VirtualClassroom')
  await notifications.seesUnreadOnBell('07')
  await teacher.button('Fractions, doubts').tap()
  await screen.getByRole('tab', { name: 'Other Meeting' }).tap()
  // The window and the report both follow from the tap on Join, so both waits begin before it.
  const meetingWindow = page.context().waitForEvent('page')
  const report = page.waitForResponse(response => response.request().postData()?.includes('MarkVirtualClassComplete') === true)
  await notifications.meeting('कहानी का समय').getByRole('button', { name: 'Join' }).tap()
  await expect((await meetingWindow).getByRole('heading')).toHaveText('You are in the meeting')
  // The page is opened again only after the school has answered, or it could still show the
  // meeting as not completed.
  await report
  await teacher.opensPage('VirtualClassroom')
  await screen.getByRole('tab', { name: 'Other Meeting' }).tap()
  await expect(notifications.meeting('कहानी का समय')).toContainText('Completed')
})
