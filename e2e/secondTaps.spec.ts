/*
 * Checks that a quick second press or tap does not act on whatever has replaced the first one's
 * target. Each test starts in the review of one student, with the time for a second press
 * stretched far beyond the length of a test. The keyboard test presses another key whenever it
 * wants its next press to count.
 */
import type { Locator } from '@playwright/test'
import { expect, type Teacher, test } from './teacher'

test.use({ classOnDevice: 'VII' })

test.beforeEach(async ({ teacher, page }) => {
  await teacher.hub.lists('Science')
  await teacher.hub.opens('Test: Nutrition in Plants', 'ManageTestScheduleUser')
  await teacher.review.opens('Zoya Ansari')
  // However slow the machine is, the second press comes in time. Any other press ends that time.
  await page.addStyleTag({ content: ':root { --double-tap: 3600s !important }' })
})

/** Taps a control, and then whatever has come in its place. */
async function doubleTaps({ page, standsOn }: Teacher, control: Locator, leadsTo: string): Promise<void> {
  // Measured before the first tap, because the control may be gone by the second. A box at x 100
  // with a width of 40 is tapped at 120 both times.
  const { x, y, width, height } = (await control.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 }
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
  await tap()
  await standsOn(leadsTo)
  await tap()
}

for (const key of ['Enter', 'Space'])
  test(`a second press of ${key}, or holding it, neither answers nor opens what the first one has brought up`, async ({
    teacher,
    page,
  }) => {
    const { review, button, screen } = teacher
    await review.choosesTab('Evaluate')
    await review.typesMarks('2')
    await button('Next question').focus()
    await page.keyboard.press(key)
    await teacher.reads('Do you wish to save marks?')
    await page.keyboard.press(key)
    // The first of these is a fresh press; the other two arrive as repeats, because no release
    // lies between them.
    for (let i = 0; i < 3; i++) await page.keyboard.down(key)
    await page.keyboard.up(key)
    // Tab ends the time for a second press, so the same key now answers the dialog, and question 2
    // appears.
    await page.keyboard.press('Tab')
    await page.keyboard.press(key)
    await expect(screen.locator('#questionNum')).toHaveText('2')
    await expect(screen.locator('#MarksObtained')).toHaveText('9.50')

    await page.keyboard.press('Tab')
    await button('Menu').focus()
    await page.keyboard.press(key)
    await expect(button('Settings')).toBeVisible()
    await page.keyboard.press(key)
    // Ends the time once more. Had the press before it worked on the menu, Settings would no
    // longer be showing.
    await page.keyboard.press('Tab')
    await expect(button('Settings')).toBeVisible()
  })

test('a second tap does nothing on what the first one has brought up', async ({ teacher }) => {
  await doubleTaps(teacher, teacher.button('Back'), 'ManageTestScheduleUser')
  // Succeeds only if the second tap has left this page in place, and shows that a tap on another
  // control is answered.
  await teacher.button('Evaluate: Zoya Ansari').tap()
  await teacher.standsOn('Review')
})
