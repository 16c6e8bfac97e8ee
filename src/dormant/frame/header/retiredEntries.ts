/*
 * Provides shortcuts that leave the current page: to a sibling app, the gateway, the profile and
 * the web reports, plus a header that ties some of them to buttons. The platform decides first in
 * several of them, because iOS gets a message in place of the sibling app and the gateway. The
 * sibling app also needs the class as a Roman numeral, so the stored class name is translated
 * before the launch. State passes to the next page through keys in the store, which are set before
 * the redirect.
 */
import { html } from 'lit-html'
import { isIos } from '../../../base/settings/settings'
import { store } from '../../../base/store/store'
import { SLIDE_MENU_REPORT, SLIDE_MENU_WENDMARK, SLIDEMENU_HEADING_TEXT } from '../../../base/text/messages'
import { openSlideMenu } from '../../../frame/header/slideMenu'
import { currentAddress } from '../../../frame/navigation/currentPage'
import { redirectingToReportsPage, redirectplugin } from '../../../frame/navigation/handOff'
import { redirect } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { showAlert } from '../../../plugin/dialogs'
import { StartGlimmerfold } from '../../../plugin/launchers'
import { DBLogger } from '../../../plugin/retiredOperations'
import { CustomMessage } from '../../../plugin/toast'
import { icon } from '../../../ui/pictures/icons'
import { logo } from '../../../ui/pictures/logo'

// Earlier entries of header and menu, and a variant of the header.

const NUMERALS = ['I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX', 'X']
/**
 * Runs parallel to `NUMERALS`: the same index must mean the same class in both.
 */
const NUMBER_WORDS = ['One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven', 'Eight', 'Nine', 'Ten']

const SIBLING_APP_MISSING = 'The requested My glimmer fold app is not available on your device'

/**
 * Compares the name with five spellings of each class, exactly and with regard to case. For index
 * 3 these are "4", "IV", "Four", "Grade 4" and "Grade IV", and each gives "IV". Any other name
 * gives undefined, except for the two spellings handled first.
 */
function numeralOf(className: string): string | undefined {
  if (['7A', '7a'].includes(className)) return 'VII'
  return NUMERALS.find((numeral, index) =>
    [`${index + 1}`, numeral, NUMBER_WORDS[index], `Grade ${index + 1}`, `Grade ${numeral}`].includes(className),
  )
}

/** Launches the sibling app for the teacher's class. */
export async function LoadMyGlimmerfold(): Promise<void> {
  if (isIos()) return showAlert('My glimmer fold is not available for iOS devices')
  const numeral = numeralOf(store.get('classname'))
  // An unknown class skips the launch, and a rejected launch counts as false, so both end in the
  // same alert as a launch that reports failure.
  const isLaunched = numeral && (await StartGlimmerfold(numeral).catch(() => false))
  if (!isLaunched) await showAlert(SIBLING_APP_MISSING)
}

/** Opens the content that the school publishes for a standard. */
export async function openGateway(): Promise<void> {
  if (isIos()) CustomMessage('This feature is not supported to iOS devices')
  else await redirect('gateway')
}

export function redirectingToProfilePage(): Promise<void> {
  // Stored before the redirect, so that the key names the page being left.
  store.set('currentPage', currentAddress())
  return redirect('Profile')
}

const NativeDBFilePath = 'PymVantrel.db'

/** Returns the path of the copy. */
export const copyDatabaseForDiagnosis = () => DBLogger(NativeDBFilePath, 'hndldWSToGetSubTstQsFilexmlRes')

async function loadReport(): Promise<void> {
  // Awaited first: if it rejects, neither the message nor the redirect follows.
  await requireNetwork()
  if (!isIos()) CustomMessage('Please wait while it is been redirecting to ReportPage')
  await redirectingToReportsPage()
}

/** The header of the classic dashboard, with shortcuts to the book reader and the web reports. */
export const CommonHeader_zorv = () => html`
  <header class="header">
    <button aria-label=${SLIDEMENU_HEADING_TEXT} @click=${() => openSlideMenu({})}>${icon('menu')}</button>
    <button class="home" aria-label="Morning Bell, home" @click=${() => redirect('Dashboard')}>${logo}</button>
    <button aria-label=${SLIDE_MENU_WENDMARK} @click=${redirectplugin}>${icon('book')}</button>
    <button aria-label=${SLIDE_MENU_REPORT} @click=${loadReport}>${icon('chart')}</button>
  </header>`
