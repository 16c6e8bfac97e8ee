/*
 * Draws the four steps of resetting a forgotten password as lit-html templates. The caller holds
 * the state and passes it in with its handlers; forgottenView picks the fields, reason and button
 * for the current step and hands them to formCard. Nothing here changes the state: a tap on a
 * radio button calls a handler, and the new choice appears once the caller draws again. Text that
 * is typed is likewise not written back to the state here.
 */
import { html } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import { isIos } from '../../../base/settings/settings'
import { LOGIN_USER_NAME_DEFAULT_TEXT } from '../../../base/text/messages'
import { inputFilter } from '../../../flows/account/formChecks'
import { questionField, securityAnswerFilter } from '../../../flows/account/securityQuestion'
import { textField } from '../../../ui/forms/fields'
import type { Channel } from './channels'
import { formCard } from './formCard'
import { newPasswordFields } from './newPassword'

export type Way = 'question' | 'code'

/**
 * The fields fill up as the steps advance, so way and channel stay undefined until a choice is
 * made.
 */
export interface Forgotten {
  step: 'home' | 'channel' | 'code' | 'newPassword'
  /** The chosen method of identification. */
  way?: Way
  loginName: string
  userId: string
  questions: readonly string[]
  question: string
  answer: string
  channels: readonly Channel[]
  channel?: Channel
  /** The code that was sent has expired. */
  isExpired: boolean
  /** The code's remaining time: "9:59". */
  timeLeft: string
}

interface Actions {
  chooseWay(way: Way): unknown
  chooseQuestion(question: string): unknown
  chooseChannel(channel: Channel): unknown
  saveChanges(): unknown
  cancel(): unknown
}

const title = 'Forgot Password'

export function forgottenView(forgotten: Forgotten, actions: Actions) {
  // The same saveChanges handles the submit of each step, so the caller has to tell from the step
  // what is being sent.
  const card = { title, submit: actions.saveChanges, cancel: actions.cancel }
  // Each member of the step union has a case that returns. A new step without a case would make
  // the result possibly undefined.
  switch (forgotten.step) {
    case 'home':
      return formCard({
        ...card,
        reason: 'Tell us your user name, and how you want to show that it is you.',
        fields: homeFields(forgotten, actions),
        button: 'Continue',
      })
    case 'channel':
      return formCard({
        ...card,
        reason: 'Your school sends you a one-time code (OTP). It is valid for 10 minutes.',
        fields: channelFields(forgotten, actions),
        button: forgotten.isExpired ? 'Resend OTP' : 'Send OTP',
      })
    // A channel must have been chosen before this step, because the reason is built from its shown
    // text.
    case 'code':
      return formCard({
        ...card,
        reason: `OTP has been sent to ${forgotten.channel?.shown}`,
        fields: codeFields(forgotten),
        button: 'Validate',
      })
    // Only this step passes loginName on, so only here does formCard add its username input.
    case 'newPassword':
      return formCard({
        ...card,
        reason: 'Thank you. Now choose your new password.',
        loginName: forgotten.loginName,
        fields: newPasswordFields(),
        button: 'Update',
      })
  }
}

/**
 * While way is undefined neither radio button is checked, and the question and answer fields
 * appear only for 'question'.
 */
const homeFields = ({ loginName, way, questions, question }: Forgotten, { chooseWay, chooseQuestion }: Actions) => html`
  ${textField({ name: 'loginName', label: 'User name', value: loginName, placeholder: LOGIN_USER_NAME_DEFAULT_TEXT, autocomplete: 'username' })}
  <fieldset>
    <legend>Password Reset</legend>
    ${choice('Reset password using security question', way === 'question', () => chooseWay('question'))}
    ${choice('Reset password using OTP', way === 'code', () => chooseWay('code'))}
  </fieldset>
  ${
    way === 'question'
      ? html`
          ${questionField({ questions, question, choose: chooseQuestion })}
          ${textField({ name: 'securityAnswer', label: 'Security answer', autocomplete: 'off', enterKey: 'go', typed: securityAnswerFilter })}`
      : ''
  }`

/**
 * The chosen channel is found by identity, so it must be one of the objects in channels; a copy
 * with equal values would leave every button unchecked.
 */
const channelFields = ({ channels, channel }: Forgotten, { chooseChannel }: Actions) => html`
  <fieldset>
    <legend>Send OTP via</legend>
    ${channels.map(each => choice(`${names[each.type]}: ${each.shown}`, each === channel, () => chooseChannel(each)))}
  </fieldset>`

const names = { email: 'Email', phone: 'Mobile' }

/**
 * The browser checks a radio button by itself when it is tapped. live compares with the actual
 * state of the input instead of the value last drawn, so a redraw corrects the button even if
 * isChosen is the same as before.
 */
const choice = (label: string, isChosen: boolean, choose: () => unknown) => html`
  <label class="choice"><input type="radio" name="choice" .checked=${live(isChosen)} @change=${choose} />${label}</label>`

const codeFields = ({ timeLeft }: Forgotten) => html`
  ${textField({ name: 'otp', label: 'OTP', maxLength: 6, autocomplete: 'one-time-code', inputMode: 'numeric', enterKey: 'go', typed: onlyDigits })}
  <p class="hint">Expires in <strong>${timeLeft}</strong> minutes!</p>`

/**
 * The pattern matches whatever is neither a digit nor whitespace: in "12-4 5" that is just the
 * "-". The message is picked once, when the module loads.
 */
const onlyDigits = inputFilter(/[^\d\s]/g, isIos() ? 'Special characters+.- are not allowed' : 'Special characters + . - are not allowed')
