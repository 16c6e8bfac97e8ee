/*
 * Checks today's periods, the pending work and the month view, switching the network off and on in
 * between. The browser is set to New York time, and the school's periods must still appear as
 * today's.
 */
import { expect, switches, test } from './teacher'

test.use({ classOnDevice: 'none', settings: switches.classroom, timezoneId: 'America/New_York' })

test('the classic dashboard shows today and the pending work, and the stored month stays without a network', async ({ teacher }) => {
  const { screen, button, timetable } = teacher
  await expect(button('Take Class: VII-A | Science')).toBeInViewport()
  await timetable.listsWork('VII-A', 'Mathematics')
  await expect(screen.locator('.work-card').first()).toContainText('Test Name')
  await screen.getByRole('tab', { name: 'Homeworks Assigned' }).tap()
  await expect(screen.locator('.work-card').first()).toContainText('Assignment Name')

  await teacher.page.context().setOffline(true)
  await timetable.opens()
  await expect(timetable.period('Nutrition in Plants')).toHaveCount(2)
  // The stored periods are still listed offline, but launching a class needs the network.
  await timetable.takesClass('VII-A')
  await teacher.reads('Network is not available, please try to Launch the Class after some time')
  await screen.getByRole('tab', { name: 'Month' }).tap()
  // The next month was not loaded before, so it is missing until the network returns and the
  // teacher tries again.
  await button('Next month').tap()
  await expect(screen.getByText('This month is not on your device')).toBeVisible()

  await teacher.page.context().setOffline(false)
  await button('Try again').tap()
  await expect(button('4 periods').first()).toBeVisible()
  await button('Back').tap()
  await expect(button('Take Class: VII-A | Science')).toBeVisible()
})

test('a period that has ended can only be previewed, the next time without a network', async ({ teacher }) => {
  const { timetable, screen, button } = teacher
  // A negative number puts the end in the past, so no period is left to take.
  await timetable.runningPeriodEndsIn(-5)
  await expect(button('Take Class')).toHaveCount(0)
  await expect(timetable.period('Nutrition in Plants').first().getByRole('img', { name: 'Not completed' })).toBeVisible()
  // The order matters: the online round loads the plan that the offline round must then show from
  // the device.
  for (const isOffline of [false, true]) {
    await teacher.page.context().setOffline(isOffline)
    await timetable.previews('Nutrition in Plants')
    await teacher.standsOn('TeachingConectResoursceSharing')
    await expect(screen.getByText('A leaf is a kitchen')).toBeVisible()
    await button('Exit').tap()
    await teacher.standsOn('Dashboard')
  }
})
