/*
 * Follows two marks from being entered offline to being sent, across two reloads of the page. The
 * count on the dashboard button shows what still waits: 2 offline, 1 after a refusal, none after
 * the last upload.
 */
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

test('marks that wait survive a restart without network, and reach the school when it returns', async ({ teacher, page, context }) => {
  await context.setOffline(true)
  await teacher.marks.haveWaiting({ 820203: '17.50', 820204: '9.00' })
  await page.reload()
  await teacher.standsOn('DashboardNew')
  await expect(teacher.button('2 evaluations not sent yet')).toBeVisible()

  await teacher.meets({ fault: 'marksRefused', scheduleUserId: '820204' })
  await context.setOffline(false)
  await teacher.reads('Student 820204: Marks/Remarks is not updated')
  await expect(teacher.button('1 evaluation not sent yet')).toBeVisible()

  // A start uploads by itself.
  await teacher.meets()
  // Registered before the reload, because the request may go out while the page is still starting.
  const upload = page.waitForRequest(request => request.postData()?.includes("ScheduleUserId='820204' Marks='9.00'") ?? false)
  await page.reload()
  await upload
  await teacher.standsOn('DashboardNew')
  await expect(teacher.button('not sent yet')).toBeHidden()
})
