import { html } from 'lit-html'
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { attributeOf, elementsOf } from '../../../base/wire/xml'
import { hasSubjects } from '../../../flows/classes/subjects'
import { busy } from '../../../frame/lifecycle/busy'
import { redirect } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage } from '../../../plugin/toast'
import { popup } from '../../../ui/dialogs/popup'

/** Returns whether the school's list of subjects comes with an open survey, and stores its id for the web module. */
export function isSurveyOpen(reply: Element): boolean {
  const survey = hasSubjects(reply) && openSurvey(reply)
  if (survey) store.set('surveyScheduleUserId', attributeOf(survey, 'surveyScheduleUserId'))
  return Boolean(survey)
}

/** Returns the last enabled survey. The node's children have varying names. */
const openSurvey = (reply: Element) =>
  elementsOf(reply, 'SurveyNode')
    .flatMap(node => [...node.children])
    .findLast(survey => attributeOf(survey, 'isSurveyEnabled').toLowerCase() === 'true')

/** Offers the survey once per launch, and never over an open dialog. */
export async function offerSurveyOnce(): Promise<void> {
  if (store.get('isSurveyDisplayed') === 'true' || document.querySelector('dialog[open]')) return
  store.set('isSurveyDisplayed', true)
  await survey()
}

export async function survey(): Promise<void> {
  await requireNetwork()
  while ((await askToTakePart()) === 'now') {
    if (await networkCheck()) return navigateToSurvey()
    // The dialog opens again, so that the teacher can retry.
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
