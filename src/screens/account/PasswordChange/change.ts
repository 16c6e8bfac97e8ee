/*
 * Lets the signed-in teacher change her password, her security question or both. Opening the page
 * picks a mode, reads the secrets stored on the device and draws the form. Saving checks the
 * fields, sends the change to the school and only then stores it on the device. The mode, the
 * known secrets and the chosen question are module variables, and the form is drawn in one place,
 * so a change to them shows only after that function runs.
 */
import { html } from 'lit-html'
import { store } from '../../../base/store/store'
import { validateForm } from '../../../flows/account/formChecks'
import { loadPreloadedPackageContent } from '../../../flows/account/landing'
import { questionField, securityAnswerFilter, securityChecks, securityQuestions } from '../../../flows/account/securityQuestion'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw } from '../../../frame/lifecycle/page'
import { redirect, returnTo } from '../../../frame/navigation/navigation'
import { showAlert } from '../../../plugin/dialogs'
import { CustomMessage } from '../../../plugin/toast'
import { fieldValue, passwordField, textField } from '../../../ui/forms/fields'
import { formCard } from './formCard'
import { newPasswordChecks, newPasswordFields } from './newPassword'
import { type Change, PasswordRefused, type Secrets, secretsOf, sendChangePasswordRequest, storeChange } from './PasswordChange.data'

interface Mode {
  title: string
  reason: string
  asksQuestion: boolean
  asksPassword: boolean
}

const ordinaryChange: Mode = {
  title: 'Change Password',
  reason: 'You will use the new password from the next sign-in on.',
  asksQuestion: false,
  asksPassword: true,
}

const firstChange: Mode = {
  title: 'Change Password',
  reason: 'Welcome! Please choose a password that only you know, and a question that helps you if you ever forget it.',
  asksQuestion: true,
  asksPassword: true,
}

const securitySetting: Mode = {
  title: 'Security setting',
  reason: 'Welcome! Please choose a question that helps you if you ever forget your password.',
  asksQuestion: true,
  asksPassword: false,
}

/**
 * An allowPasswordChange of "FALSE" leads to the security setting. Other values, the empty one
 * included, lead to the first change.
 */
function modeOfPage(): Mode {
  if (store.get('BackPage') !== 'Login') return ordinaryChange
  return store.get('allowPasswordChange').toLowerCase() === 'false' ? securitySetting : firstChange
}

let mode = ordinaryChange
let known: Secrets = { password: '', question: '', answer: '' }
let questions: string[] = []
let question = ''
/** Set when a reply was lost: the school may have a newer password than this device. */
let isMaybeOutdated = false

/** Shows the signed-in teacher's form for the password and any other details that the school requires. */
export async function showChange(): Promise<void> {
  mode = modeOfPage()
  if (mode.asksQuestion) store.set('isFirstTimeLogIn', true)
  known = await secretsOf(store.get('UserID'))
  await loadQuestions()
}

async function loadQuestions(): Promise<void> {
  if (mode.asksQuestion) {
    // Draws the form before the questions arrive, so that the teacher can already read it or
    // cancel.
    choose(question)
    questions = await securityQuestions()
  }
  // Preselects the stored question only if it is still offered. In an ordinary change the list is
  // empty, so no question is chosen and the request keeps the present one.
  choose(questions.includes(known.question) ? known.question : '')
}

function choose(chosen: string): void {
  question = chosen
  draw(
    formCard({
      ...mode,
      loginName: store.get('loginName'),
      fields: html`${mode.asksQuestion ? securityFields() : ''}${currentPasswordField()}${mode.asksPassword ? newPasswordFields() : ''}`,
      button: 'Update',
      submit: saveChanges,
      cancel: closeChangePasswordPopup,
    }),
  )
}

const securityFields = () => html`
  ${questionField({ questions, question, choose })}
  ${textField({ name: 'securityAnswer', label: 'Security answer', autocomplete: 'off', typed: securityAnswerFilter })}`

/** Asks for the current password if the stored one is unreadable or may be outdated. */
function currentPasswordField() {
  // A known password is shown read-only. When it may be outdated the field is blank and can be
  // edited.
  const value = isMaybeOutdated ? '' : known.password
  if (value && !mode.asksPassword) return ''
  return html`
    ${passwordField({ name: 'currentPassword', label: 'Current Password', value, autocomplete: 'current-password', isReadOnly: value !== '' })}
    ${isMaybeOutdated ? html`<p class="hint">Only if you have changed it lately</p>` : ''}`
}

async function saveChanges(): Promise<void> {
  // Tries again if the questions could not be loaded when the page opened.
  if (mode.asksQuestion && !questions.length) await busy(loadQuestions)
  // A blank field falls back on the stored password, so a teacher who has not changed it elsewhere
  // can simply tap Update again.
  const oldPassword = fieldValue('currentPassword') || known.password
  const [password, answer] = [fieldValue('newPassword'), fieldValue('securityAnswer')]
  // The order decides which problem is reported first: question and answer, then the current
  // password, then the new one.
  const isComplete = await validateForm([
    ...(mode.asksQuestion ? securityChecks(question, answer) : []),
    [!oldPassword, 'Current Password cannot be blank', 'currentPassword'],
    ...(mode.asksPassword ? newPasswordChecks(password, fieldValue('confirmPassword'), oldPassword) : []),
  ])
  if (!isComplete) return
  // For the security setting, the present password is sent as the new one too, so it stays the
  // same.
  await busyWithHeaderLocked(() =>
    change({
      userId: store.get('UserID'),
      loginName: store.get('loginName'),
      password: mode.asksPassword ? password : oldPassword,
      oldPassword,
      question,
      answer,
    }),
  )
}

async function change(typed: Change): Promise<void> {
  // After a refusal the form is drawn again with a field for the current password. The failure is
  // thrown on either way, so nothing gets stored.
  const wanted = await sendChangePasswordRequest(typed).catch(failure => {
    if (failure instanceof PasswordRefused) {
      isMaybeOutdated = true
      choose(question)
    }
    throw failure
  })
  try {
    // Stores what the school returned as valid, not what was typed, because the question and
    // answer may have been fetched from there.
    await storeChange(wanted)
  } catch {
    // The school has the new password but the device does not; signing in again stores it.
    await showAlert('Password changed successfully. Please re-login with updated password')
    return redirect('Login')
  }
  if (mode.asksPassword) await showAlert('Password changed successfully')
  else CustomMessage('Security setting updated')
  // From the profile she goes back to it. After a sign-in, the sign-in's remaining steps go on.
  await (store.get('BackPage') === 'Profile' ? returnTo('Profile') : loadPreloadedPackageContent())
}

/**
 * Takes back the mark that showChange may have set, since the first change was not completed.
 */
async function closeChangePasswordPopup(): Promise<void> {
  store.set('isFirstTimeLogIn', false)
  await returnTo(store.get('BackPage') === 'Profile' ? 'Profile' : 'Login')
}
