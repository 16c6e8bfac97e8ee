import { ERROR_NETWORK_NOT_AVAILABLE, ERROR_PASSWORD_EMPTY, ERROR_USERNAME_EMPTY, LOGIN_ALERT } from '../../../base/messages'
import { store } from '../../../base/store'
import { SignInRefused, signIn } from '../../../flows/account/signIn'
import { startOver } from '../../../flows/account/startOver'
import { busy, tellWhileBusy } from '../../../frame/busy'
import { redirect } from '../../../frame/navigation'
import { page } from '../../../frame/page'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage } from '../../../plugin/toast'
import { loginView } from './Login.view'

page('Login', {
  view: () => loginView({ signIn: signInFromCard, navigateToForgotPassword }),
  ready: startOver,
})

type FieldName = 'loginName' | 'password'

const field = (name: FieldName) => document.getElementById(name) as HTMLInputElement

async function signInFromCard(event: SubmitEvent): Promise<void> {
  event.preventDefault()
  if (!validateLoginFormFields()) return
  try {
    await busy(() => {
      tellWhileBusy(LOGIN_ALERT)
      // Blanks may belong to a password, never to a login name.
      return signIn(field('loginName').value.trim(), field('password').value)
    })
  } catch (failure) {
    if (failure instanceof SignInRefused) showWhatToCorrect(failure)
    else throw failure
  }
}

const validateLoginFormFields = () => isFilled('loginName', ERROR_USERNAME_EMPTY) && isFilled('password', ERROR_PASSWORD_EMPTY)

function isFilled(name: FieldName, message: string): boolean {
  if (field(name).value.trim()) return true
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
    if (!(await networkCheck())) return CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
    store.set('isForgotPasswordClicked', true)
    await redirect('PasswordChange')
  })
}

/** The bar leaves more room to what is read below. */
addEventListener('scroll', () => document.documentElement.classList.toggle('scrolled', scrollY > 50), { passive: true })
