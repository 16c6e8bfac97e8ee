/*
 * Resets a forgotten password in steps. A teacher proves who she is by her security question,
 * which leads straight to the new password, or by a one-time code, for which she first picks a
 * channel and then types the code. One state object holds the step and all that was gathered so
 * far. Each transition merges its changes into it and draws the form again, and the main button
 * runs the function that belongs to the current step.
 */
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE, ERROR_USERNAME_EMPTY } from '../../../base/text/messages'
import { endGeneralTimer, initTimer } from '../../../base/time/generalTimer'
import { validateForm } from '../../../flows/account/formChecks'
import { securityChecks, securityQuestions } from '../../../flows/account/securityQuestion'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw } from '../../../frame/lifecycle/page'
import { redirect, returnTo } from '../../../frame/navigation/navigation'
import { keepChoices } from '../../../frame/navigation/place'
import { alertedFailure, showAlert } from '../../../plugin/dialogs'
import { toastedFailure } from '../../../plugin/toast'
import { fieldValue } from '../../../ui/forms/fields'
import { type Channel, channelsOf, noChannelText } from './channels'
import { type Forgotten, forgottenView, type Way } from './forgotten.view'
import {
  generateOTPToResetPassword,
  getDetailsOnUserName,
  getUserLoginStatus,
  IdentityRejected,
  OTP_EXPIRED,
  validateUserOTP,
} from './identity'
import { newPasswordChecks } from './newPassword'
import { sendChangePasswordRequest, storeChange } from './PasswordChange.data'

/**
 * Ten minutes, counted on this device from the moment the request for a code has succeeded.
 */
const CODE_LIFETIME_SECONDS = 600

/** State of the password reset. The user is never written to the store, because the device may belong to another teacher. */
let state: Forgotten = {
  step: 'home',
  loginName: '',
  userId: '',
  questions: [],
  question: '',
  answer: '',
  channels: [],
  isExpired: false,
  timeLeft: '',
  ...keepChoices(() => ({ loginName: state.loginName, way: state.way, questions: state.questions })),
}

/**
 * Fields that are not named keep their values, so a transition has to clear outdated ones
 * explicitly, as findChannels does with the channel.
 */
export function showForgotten(change: Partial<Forgotten> = {}): void {
  state = { ...state, ...change }
  draw(forgottenView(state, { chooseWay, chooseQuestion, chooseChannel, saveChanges, cancel }))
}

/** What the main button does at each step. */
const steps = { home: proveIdentity, channel: generateOTP, code: enterCode, newPassword: setNewPassword }

/**
 * Looks up the step when the button is pressed, not when the form was drawn.
 */
const saveChanges = () => steps[state.step]()

async function chooseWay(way: Way): Promise<void> {
  // Unchecks the radio button again, in case one of the checks below fails.
  showForgotten()
  // Throws if the name is blank, which leaves the way unchosen.
  readLoginName()
  const questions = way === 'question' ? await busy(securityQuestions) : []
  if (way === 'question' && !questions.length) throw toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  // An earlier question is cleared, because the list may have been loaded anew.
  showForgotten({ way, questions, question: '' })
}

const chooseQuestion = (question: string) => showForgotten({ question })

const chooseChannel = (channel: Channel) => showForgotten({ channel })

function readLoginName(): string {
  // " Colleague " becomes "colleague".
  const loginName = fieldValue('loginName').trim().toLowerCase()
  if (loginName) return loginName
  document.getElementById('loginName')?.focus()
  throw toastedFailure(ERROR_USERNAME_EMPTY)
}

async function proveIdentity(): Promise<void> {
  // Read again, since the name can be edited after a way was chosen.
  const loginName = readLoginName()
  if (!state.way) throw await alertedFailure('Select any option')
  await (state.way === 'question' ? proveByAnswer(loginName) : findChannels(loginName))
}

async function proveByAnswer(loginName: string): Promise<void> {
  const { question } = state
  const answer = fieldValue('securityAnswer')
  if (!(await validateForm(securityChecks(question, answer)))) return
  const userId = await busy(() => getDetailsOnUserName(loginName, question, answer))
  // The answer stays in the state because the change request at the last step carries it together
  // with the question.
  showForgotten({ step: 'newPassword', loginName, userId, answer })
}

async function findChannels(loginName: string): Promise<void> {
  const status = await busy(() => getUserLoginStatus(loginName))
  const channels = channelsOf(status)
  if (!channels.length) throw await alertedFailure(noChannelText(status))
  // Clears the channel and the expiry notice of an earlier attempt, which may have been for
  // another user.
  showForgotten({ step: 'channel', loginName, userId: String(status.userId), channels, channel: undefined, isExpired: false })
}

async function generateOTP(): Promise<void> {
  const { loginName, userId, channel, channels } = state
  if (!channel) throw await alertedFailure(channels.length > 1 ? 'Select any option' : 'Select option')
  await busy(() => generateOTPToResetPassword(loginName, userId, channel))
  // The step has to be set before the timer starts, because expiry has an effect only at this
  // step.
  showForgotten({ step: 'code' })
  startTimer()
}

function startTimer(): void {
  // Shortens the time for display: 00:09:59 becomes 9:59, and 00:10:00 becomes 10:00.
  const show = (time: string) => showForgotten({ timeLeft: time.replace(/^00:0?/, '') })
  initTimer(0, show, { seconds: CODE_LIFETIME_SECONDS, shows: 'remaining', notify: letCodeExpire })
}

/**
 * Runs when the local timer ends or when the school reports expiry, and leads back to the channels
 * so that a new code can be requested.
 */
function letCodeExpire(): void {
  endGeneralTimer()
  // The timer ticks once more after it ends, when the teacher may be on a later step.
  if (state.step === 'code') showForgotten({ step: 'channel', isExpired: true })
}

async function enterCode(): Promise<void> {
  const { loginName, userId } = state
  const code = fieldValue('otp').trim()
  if (!(await validateForm([[!code, 'Enter OTP', 'otp']]))) return
  try {
    await busy(() => validateUserOTP(loginName, userId, code))
  } catch (failure) {
    // The school's clock decides on expiry. Otherwise a new code could not be requested until the local timer ends.
    if (failure instanceof IdentityRejected && failure.statusCode === OTP_EXPIRED) letCodeExpire()
    throw failure
  }
  // Without this the timer would go on drawing the form while the new password is typed.
  endGeneralTimer()
  // Empties what an earlier attempt by security question may have left. A remaining answer would
  // be sent and stored as a new one.
  showForgotten({ step: 'newPassword', question: '', answer: '' })
}

async function setNewPassword(): Promise<void> {
  const password = fieldValue('newPassword')
  // No old password is known here, so the new one cannot be compared with it.
  if (!(await validateForm(newPasswordChecks(password, fieldValue('confirmPassword'))))) return
  // The empty old password makes the request go out without first fetching the present question
  // from the school.
  const change = { ...state, password, oldPassword: '' }
  await busyWithHeaderLocked(async () => {
    // If this fails, nothing is stored and she stays on the form. Only a failure to store is
    // passed over.
    await sendChangePasswordRequest(change)
    // A failure is harmless: the following sign-in updates the record.
    await storeChange(change).catch(error => console.warn('The new password could not be stored on this device:', error.message))
    await showAlert('Password changed successfully. Please re-login with updated password')
    await redirect('Login')
  })
}

async function cancel(): Promise<void> {
  // Stopped first, or a later tick could draw the reset form over the page that follows.
  endGeneralTimer()
  store.set('isFirstTimeLogIn', false)
  if (state.step === 'home') await redirect('Login')
  // Begins anew, so that the answer to a request that is under way is dropped.
  else await returnTo('PasswordChange')
}
