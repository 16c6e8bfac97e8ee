import { store } from '../../../base/store/store'
import { SOMETHING_WENT_WRONG } from '../../../base/text/messages'
import { storeChosenTest } from '../../../flows/tests/chosenTest'
import { busy } from '../../../frame/lifecycle/busy'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { decryptSenData, encryptStrings } from '../../../plugin/encryption'
import { launchAndPrintAssessmentsQuestionPaper } from '../../../plugin/launchers'
import { toastedFailure } from '../../../plugin/toast'
import type { Assessment } from './AssessmentsTests.data'
import type { Choice } from './assessmentChoice'

/** Opens the school's page with the question paper, which prints itself. */
export async function printQuestionPaper(assessment: Assessment, choice: Choice): Promise<void> {
  storeChosenTest(assessment)
  await requireNetwork()
  const [signOn = '', name = ''] = await busy(() => encryptedHandOver(assessment, choice)).catch(() => {
    throw toastedFailure(SOMETHING_WENT_WRONG)
  })
  await requireNetwork()
  const address = `https://${store.get('socket_server_ip')}/${store.get('MOBILE_REPORTS_VD')}/School/Home.aspx`
  await launchAndPrintAssessmentsQuestionPaper(address, signOn, name, assessment.name).catch(() =>
    console.warn('The question paper could not be opened.'),
  )
}

/** Returns the sign-on string and the test's name, encrypted for the school's site. The password is readable only here. */
async function encryptedHandOver({ assessmentId, name }: Assessment, { classes, subjects }: Choice): Promise<string[]> {
  const [password] = await decryptSenData([store.get('Password')])
  const course = `${classes.selected?.title}-${subjects.selected?.title}`
  return encryptStrings([`isMo=1:UN=${store.get('loginName')}:pwd=${password}:aid=${assessmentId}:cs=${course}:PP=1`, `an=${name}`])
}
