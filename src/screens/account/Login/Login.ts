/*
 * Connects the sign-in card to the flows behind it and registers the page under its name. A click
 * on sign-in first checks both fields, then runs the request as busy work, and a refusal comes
 * back as an exception that says what to clear and where to put the focus. The fields themselves
 * hold the state: they are read from the document when needed, by their ids.
 */
import { readSettings } from '../../../base/settings/settings'
import { store } from '../../../base/store/store'
import { ERROR_PASSWORD_EMPTY, ERROR_USERNAME_EMPTY, LOGIN_ALERT } from '../../../base/text/messages'
import { resetNavigationState } from '../../../flows/account/resetNavigationState'
import { SignInRefused, signIn } from '../../../flows/account/signIn'
import { busy, showBusyMessage } from '../../../frame/lifecycle/busy'
import { page } from '../../../frame/lifecycle/page'
import { redirect } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { CustomMessage } from '../../../plugin/toast'
import { fieldValue } from '../../../ui/forms/fields'
import { loginView } from './Login.view'

page('Login', {
  // The settings are read whenever the view is made, not once at import.
  view: () => loginView({ signIn: signInFromCard, navigateToForgotPassword }, readSettings()),
  ready: resetNavigationState,
})

type FieldName = 'loginName' | 'password'

const field = (name: FieldName) => document.getElementById(name) as HTMLInputElement

async function signInFromCard(): Promise<void> {
  if (!validateLoginFormFields()) return
  try {
    await busy(() => {
      showBusyMessage(LOGIN_ALERT)
      // Trims the login name only: a password may contain spaces.
      return signIn(fieldValue('loginName').trim(), fieldValue('password'))
    })
  } catch (failure) {
    // Only a refusal is about what was typed. Other failures, such as a lost connection, are
    // passed on and leave both fields as they are.
    if (failure instanceof SignInRefused) showWhatToCorrect(failure)
    else throw failure
  }
}

/**
 * The order matters: && stops at the first empty field, so there is one toast and one focus at a
 * time.
 */
const validateLoginFormFields = () => isFilled('loginName', ERROR_USERNAME_EMPTY) && isFilled('password', ERROR_PASSWORD_EMPTY)

function isFilled(name: FieldName, message: string): boolean {
  if (fieldValue(name).trim()) return true
  CustomMessage(message)
  field(name).focus()
  return false
}

function showWhatToCorrect({ clearsPassword, focus }: SignInRefused): void {
  if (clearsPassword) field('password').value = ''
  if (focus) field(focus).focus()
}

async function navigateToForgotPassword(): Promise<void> {
  await busy(async () => {
    await requireNetwork()
    // Set only after the network check has passed, so that a failed try leaves the flag as it was,
    // and before the redirect, so that the next page finds it.
    store.set('isForgotPasswordClicked', true)
    await redirect('PasswordChange')
  })
}

/** Shrinks the top bar once the page is scrolled. */
addEventListener('scroll', () => document.documentElement.classList.toggle('scrolled', scrollY > 50), { passive: true })
