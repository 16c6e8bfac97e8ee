import { html } from 'lit-html'
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { attributeOf, elementsOf } from '../../../base/wire/xml'
import { callSubjectAPI, hasSubjects } from '../../../flows/classes/subjects'
import { busy } from '../../../frame/lifecycle/busy'
import { redirect } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage } from '../../../plugin/toast'
import { popup } from '../../../ui/dialogs/popup'

/** Whether the school wants to hear this teacher in a survey. Which one, the web module reads from the store. */
export async function isSurveyOpen(): Promise<boolean> {
  const reply = await callSubjectAPI()
  const survey = reply && hasSubjects(reply) && openSurvey(reply)
  if (survey) store.set('surveyScheduleUserId', attributeOf(survey, 'surveyScheduleUserId'))
  return Boolean(survey)
}

/** The last one counts. The name of the elements inside the node differs. */
const openSurvey = (reply: Element) =>
  elementsOf(reply, 'SurveyNode')
    .flatMap(node => [...node.children])
    .findLast(survey => attributeOf(survey, 'isSurveyEnabled').toLowerCase() === 'true')

/** Asks by itself only once after each start of the app, and never over a menu or a synchronisation that is open. */
export async function offerSurveyOnce(): Promise<void> {
  if (store.get('isSurveyDisplayed') === 'true' || document.querySelector('dialog[open]')) return
  store.set('isSurveyDisplayed', true)
  await survey()
}

export async function survey(): Promise<void> {
  await requireNetwork()
  while ((await askToTakePart()) === 'now') {
    if (await networkCheck()) return navigateToSurvey()
    // The question stays, and with it the way to try again.
    CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
  }
}

const askToTakePart = () =>
  popup({
    title: 'Dear Teacher,',
    content: html`<p>We would love to take your valuable feedback for Velmonta. Could you please share few minutes?</p>`,
    choices: { later: 'May be later', now: 'Yeah, Sure' },
  })

async function navigateToSurvey(): Promise<void> {
  store.set('currentPage', 'DashboardNew')
  store.set('FromPage', 'survey')
  await busy(() => redirect('intermediate_page'))
}
