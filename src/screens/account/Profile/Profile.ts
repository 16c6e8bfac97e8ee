import { isIos } from '../../../base/settings/settings'
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { type Check, validateForm } from '../../../flows/account/formChecks'
import { CallingLoginWebService, isSignedInByPartner } from '../../../flows/account/reLogin'
import { securityChecks, securityQuestions } from '../../../flows/account/securityQuestion'
import { synchronisation } from '../../../flows/sync/synchronisation'
import { refreshHeader } from '../../../frame/header/header'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { redirect, returnTo } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { guardUnsavedInput } from '../../../frame/navigation/unsavedInput'
import { startApplicationUsageTracking } from '../../../frame/usage/usage'
import { askToConfirm, showAlert } from '../../../plugin/dialogs'
import { refreshTeacherRecord } from '../../../plugin/synchronisation'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { RefusedReply } from '../../../webservice/zip'
import { type Details, type Profile, profileOf, sendDetails, storeDetails, withChanges } from './Profile.data'
import { enteredDetails, profileView } from './Profile.view'

const fullSync = synchronisation({ showPage: showProfile })

page('Profile', {
  header: { sync: syncToServer },
  async ready() {
    store.set('BackPage', 'Profile')
    store.set('redirectTo', 'Profile')
    guardUnsavedInput({
      question: 'Do you wish to save the changes to your profile?',
      hasChanges,
      save: saveBeforeLeaving,
      discard: stopEditing,
    })
    void startApplicationUsageTracking('editProfile.html')
    await showProfile()
  },
  on: fullSync.on,
})

let profile: Profile
/** While the teacher edits: the questions to choose from, and the chosen one. */
let editing: { questions: readonly string[]; question: string } | undefined
/** What the form held before any input. */
let untouched: Details
/** After any input the form may be sent, even if its values are unchanged. */
let isTouched = false

async function showProfile(): Promise<void> {
  profile = await profileOf(store.get('UserID'))
  show()
}

const show = () => draw(profileView({ ...profile, editing, edit, choose, touch, update, loadPasswordChangePopup, close, exit }))

const edit = () =>
  busy(async () => {
    const [questions] = await Promise.all([securityQuestions(), refreshTeacherRecord().catch(() => {})])
    profile = await profileOf(store.get('UserID'))
    const { question } = profile.details
    editing = { questions, question: questions.includes(question) ? question : '' }
    isTouched = false
    show()
    untouched = enteredDetails(editing.question)
    document.getElementById('firstName')?.focus()
  })

function choose(question: string): void {
  if (editing) editing.question = question
  show()
}

function touch(): void {
  isTouched = true
}

const hasChanges = () => editing !== undefined && isTouched

function stopEditing(): void {
  editing = undefined
  show()
}

/** The teacher has just chosen "Save", so there is no second confirmation. */
async function saveBeforeLeaving(): Promise<void> {
  const entries = enteredDetails(editing?.question ?? '')
  if (await validateDetails(entries)) await busyWithHeaderLocked(() => saveDetails(entries))
}

async function validateDetails(entries: Details): Promise<boolean> {
  // The stored answer is never shown, and an empty field leaves it as it is. Another question needs an answer of its own.
  const kept = entries.question === profile.details.question ? profile.details.answer : ''
  const [noQuestion, noAnswer, shortAnswer] = securityChecks(entries.question, entries.answer || kept)
  const noName: Check = [!entries.firstName, 'First name cannot be blank', 'firstName']
  return (await validateForm([noQuestion, noAnswer, noName], CustomMessage)) && validateForm([...formChecks(entries), shortAnswer])
}

async function update(entries: Details): Promise<void> {
  if (!(await validateDetails(entries))) return
  if (!isTouched) return showAlert('No changes made.')
  if (!(await askToConfirm('Are you sure you want to update profile?'))) return
  await busyWithHeaderLocked(() => saveDetails(entries))
}

// Requires a name, an "@" and a domain with a dot.
const EMAIL = /^[\w.+-]+@([a-z\d-]+\.)+[a-z\d]{2,}$/i

const formChecks = ({ firstName, lastName, email }: Details): Check[] => [
  [/\d/.test(firstName), 'Numbers are not allowed in First name', 'firstName'],
  [/\d/.test(lastName), 'Numbers are not allowed in Last name', 'lastName'],
  [email !== '' && !EMAIL.test(email), 'Entered Email is not in the correct format', 'email'],
]

const refusedChanges = () => toastedFailure('The school did not accept your changes. Please try again later.')

/** Returns the details as the school has them now. The request carries all of them, and some may have been changed elsewhere. */
async function presentDetails(userId: string): Promise<Details> {
  const statusCode = await refreshTeacherRecord().catch(() => '')
  if (!statusCode) throw toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  if (statusCode !== 'S001') throw refusedChanges()
  return (await profileOf(userId)).details
}

/** Saves the details. On a failure the form keeps its entries for a retry. */
async function saveDetails(entries: Details): Promise<void> {
  const userId = store.get('UserID')
  const details = withChanges(await presentDetails(userId), untouched, entries)
  try {
    await sendDetails(userId, details)
  } catch (error) {
    throw error instanceof RefusedReply ? refusedChanges() : error
  }
  await storeDetails(userId, details)
  editing = undefined
  await showProfile()
  await refreshHeader()
  CustomMessage('Profile updated successfully')
}

const loadPasswordChangePopup = () =>
  busy(async () => {
    await requireNetwork()
    store.set('BackPage', 'Profile')
    store.set('isForgotPasswordClicked', false)
    await redirect('PasswordChange')
  })

const close = () => returnTo(store.get('profilePreviousPage'))

async function exit(): Promise<void> {
  if (await askToConfirm('Are you sure you want to Exit?')) await redirect('DashboardNew')
}

/** On iOS, signing in again refreshes the details. A partner's teacher has no password for that and synchronises instead. */
async function syncToServer(): Promise<void> {
  if (!isIos() || (await isSignedInByPartner())) return fullSync.start()
  await requireNetwork()
  await busy(async () => {
    await CallingLoginWebService()
    await showProfile()
  })
}
