/*
 * Takes a teacher's account through its first sign-in, two ways of resetting a password, and a
 * change of the profile. The tests act and check mostly through the `teacher` fixture, whose
 * `meets` sets a fault and, called without an argument, ends it. Each reset finishes by signing in
 * with the new password, so the change is proved by its use and not only by the message.
 */
import { expect, test } from './teacher'

test('a newcomer accepts the terms, chooses a password and signs in with it from then on', async ({ teacher, page }) => {
  await teacher.opensApp()
  await teacher.signsIn('newcomer', 'newcomer')
  await teacher.standsOn('TermsCondition')
  await expect(teacher.screen.frameLocator('iframe').getByText('Your students trust you')).toBeVisible()
  await expect(teacher.button('Accept')).toBeDisabled()
  await teacher.screen.getByRole('checkbox').tap()
  await teacher.button('Accept').tap()

  await teacher.standsOn('PasswordChange')
  await teacher.screen.getByRole('combobox', { name: 'Security question' }).selectOption("What was your first teacher's name?")
  await teacher.screen.getByLabel('Security answer').fill('Lakshmi')
  await teacher.choosesPassword('monsoon 7')
  await teacher.reads('Password changed successfully')
  await teacher.confirms()
  await teacher.standsOn('DownloadSubjectData')

  // The page comes up again without its memory, so standing on the same page shows that neither
  // the sign-in nor the finished steps are asked for again.
  await page.reload()
  await teacher.standsOn('DownloadSubjectData')
})

test('a forgotten password, by the security answer', async ({ teacher }) => {
  await teacher.opensApp()
  await teacher.forgetsPassword('Teacher', 'Reset password using security question')
  await teacher.screen.getByRole('combobox', { name: 'Security question' }).selectOption('In which town did you learn to ride a bicycle?')
  await teacher.screen.getByLabel('Security answer').fill('Hampi')
  await teacher.button('Continue').tap()
  await teacher.reads('Invalid Security question and answer')
  await teacher.confirms()
  // Only the answer is typed anew, so the question chosen before has to survive the refusal.
  await teacher.screen.getByLabel('Security answer').fill('Mysuru')
  await teacher.button('Continue').tap()
  await teacher.choosesPassword('monsoon 7')
  await teacher.reads('Password changed successfully. Please re-login with updated password')
  await teacher.confirms()
  await teacher.standsOn('Login')

  // The old password must be refused first; a reset that merely added the new one would otherwise
  // pass.
  await teacher.signsIn('teacher', 'teacher')
  await teacher.reads('Sign In credentials failed')
  await teacher.signsIn('teacher', 'monsoon 7')
  await teacher.standsOn('DownloadSubjectData')
})

test('a forgotten password, by a one-time code, after a wrong and an expired one', async ({ teacher, page }) => {
  await teacher.opensApp()
  await teacher.forgetsPassword('colleague', 'Reset password using OTP')
  const choosesEmail = async () => {
    await teacher.button('Continue').tap()
    await teacher.screen.getByLabel('Email: a***v@demo.school').tap()
    await teacher.button('Send OTP').tap()
  }
  // "Cancel" leads back to the first step for good, though the answer is still to come.
  await teacher.meets({ fault: 'slow', operation: 'GenerateOTPToResetPassword', milliseconds: 3000, once: true })
  // Playwright reports only requests sent after this call, so it has to come before the tap. The
  // promise is awaited much later, when the test needs the late answer to have arrived.
  const slow = page.waitForRequest(request => request.postData()?.includes('GenerateOTPToResetPassword') ?? false)
  await choosesEmail()
  await teacher.button('Cancel').tap()
  await choosesEmail()
  await teacher.entersCode('12')
  await teacher.reads('Invalid OTP')
  await teacher.confirms()

  // The late answer comes with a code of its own, which replaces the other.
  await (await slow).response()
  // With this fault even the right code from the mailbox is refused, and with another message than
  // the wrong code `12` got above.
  await teacher.meets({ fault: 'codesExpired' })
  await teacher.entersCode(await teacher.findsCode('aarav@demo.school'))
  await teacher.reads('OTP is expired')
  await teacher.confirms()
  await teacher.meets()
  // The fault has to end before this tap and the entry that follows, or the next code would be
  // refused as expired too.
  await teacher.button('Resend OTP').tap()
  await expect(teacher.screen.getByText('Expires in')).toBeVisible()
  await teacher.entersCode(await teacher.findsCode('aarav@demo.school'))
  await teacher.choosesPassword('monsoon 7')
  await teacher.reads('Password changed successfully. Please re-login with updated password')
  await teacher.confirms()
  await teacher.signsIn('colleague', 'monsoon 7')
  await teacher.standsOn('DownloadSubjectData')
})

test.describe('signed in', () => {
  test.use({ classOnDevice: 'VII' })

  test('a change of the profile fails, keeps what was typed, and succeeds at the second try', async ({ teacher, page }) => {
    await teacher.button('My profile').tap()
    await teacher.standsOn('Profile')
    await teacher.button('Edit').tap()
    await teacher.screen.getByLabel('First name').fill('Mira')
    // The fault is limited to this one operation, so the rest of the page goes on working.
    await teacher.meets({ fault: 'offline', operation: 'UpdateUserDetails' })
    await teacher.updatesProfile()
    await teacher.reads('No network connection please try again later')
    // The second try below types nothing, so it can succeed only if the field keeps its value
    // after the failure.
    await expect(teacher.screen.getByLabel('First name')).toHaveValue('Mira')

    await teacher.meets()
    await teacher.updatesProfile()
    await teacher.reads('Profile updated successfully')
    await expect(teacher.screen.getByRole('heading', { name: "Mira D'Costa" })).toBeVisible()
    // After a reload the name in the menu can't come from the state of the page that was just
    // edited.
    await page.reload()
    await teacher.declinesSurvey()
    await teacher.button('Menu').tap()
    await expect(teacher.screen.getByText('Hello Mira')).toBeVisible()
  })
})
