/*
 * Builds the address, and for reports also the form, with which each web module recognises the
 * teacher. All inputs come from the store. The reports and the teacher web app also need details
 * kept in the device's shared preferences, which are written before the request is returned and so
 * before the window opens. A failure rejects the promise, and the caller deals with it.
 */
import { SERVICE_URL, WM1orWM2 } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import { SERVER_ERROR, SOMETHING_WENT_WRONG } from '../../../base/text/messages'
import { xml } from '../../../base/wire/xml'
import { decryptSenData, encryptStrings } from '../../../plugin/encryption'
import { setSharedPreferences } from '../../../plugin/storedValues'
import { toastedFailure } from '../../../plugin/toast'
import type { WebPage } from '../../../plugin/webPages'
import { requestJson } from '../../../webservice/requestJson'

/** The web modules by `FromPage`; each builds the request that signs the teacher in. */
export const modules: Partial<Record<string, () => Promise<WebPage>>> = {
  reportPage: loadReport,
  placementTestReportPage: loadPlacementTestReport,
  survey: loadSurvey,
  nuxPage: loadNUX,
}

/**
 * The order matters: `reportsPage` clears `bookid`, which `storeHandOffDetails` then stores. If
 * storing fails, the teacher sees the general message with the cause appended.
 */
async function loadReport(): Promise<WebPage> {
  const page = await reportsPage(store.get('isFromPage') === 'Ebook' ? reportedBook() : {})
  await storeHandOffDetails().catch(({ message }) => {
    throw toastedFailure(SOMETHING_WENT_WRONG + message)
  })
  return page
}

/**
 * A failure to store is passed on unchanged here, without the cause in the message that
 * `loadReport` adds.
 */
async function loadPlacementTestReport(): Promise<WebPage> {
  const page = await reportsPage({ from: 'ptreports' })
  await storeHandOffDetails()
  return page
}

const reportedBook = () => ({
  cid: store.get('ClassId'),
  pid: store.get('planClassId'),
  from: 'mobileebook',
  sid: store.get('subjectIdForReport'),
  aid: store.get('assetId'),
})

/** The password is in the clear only here, between decrypting and encrypting it again. */
async function reportsPage(subject: Record<string, string>): Promise<WebPage> {
  store.set('bookid', '')
  const [password = ''] = await decryptSenData([store.get('Password')])
  // The entries become one text of pairs, such as
  // `isMobile=1:UN=teacher:…:SCode=DEMO:theme=brisel`, with the entries of `subject` at the end.
  // For plain reports `subject` is empty.
  const signIn = { isMobile: '1', UN: store.get('loginName'), pwd: password, SCode: store.get('schoolcode'), theme: 'brisel', ...subject }
  const [p1 = ''] = await encryptStrings([
    Object.entries(signIn)
      .map(pair => pair.join('='))
      .join(':'),
  ])
  // The encrypted sign-in travels in the posted form and not in the address.
  return { address: `${SERVICE_URL}${store.get('MOBILE_REPORTS_VD')}/MobileReports/Default.aspx`, form: { p1 } }
}

/**
 * The school's server does the encrypting. A failed request is turned into an empty status, so it
 * ends in the same message as a status other than S001.
 */
async function loadSurvey(): Promise<WebPage> {
  const { statusCode, encryptedString } = await requestJson<{ encryptedString: string }>(
    'EncryptStringDES',
    xml`<GetEncrypteddata><GetEncrypteddata data="${surveyIdentity()}"></GetEncrypteddata></GetEncrypteddata>`,
  ).catch(() => ({ statusCode: '', encryptedString: '' }))
  if (statusCode !== 'S001') throw toastedFailure(SERVER_ERROR)
  const query = `Type=6&RIDs=${encryptedString}&ID=${store.get('surveyScheduleUserId')}&isMob=1`
  return { address: `${SERVICE_URL}BriselSurvey/Survey/Default.aspx?${query}`, form: {} }
}

/** The survey reads the fields by position. */
const surveyIdentity = () =>
  [
    ...[store.get('UserID'), store.get('organizationId'), store.get('UserName')],
    ...['3', '', 'teacher', '3', '0', '%20', '', 'en'],
    ...[store.get('schoolcode'), '%20', '', '', '', ''],
  ].join(',')

/**
 * These pages belong to one subject, so they get the subject's code along with that of the class.
 */
const SUBJECT_PAGES = ['LessonPlans', 'LearningResourcedata', 'Tests', 'MyBooksData']

async function loadNUX(): Promise<WebPage> {
  await storeHandOffDetails()
  const codes = SUBJECT_PAGES.includes(store.get('redirectTo'))
    ? [store.get('classCode'), store.get('subjectCode')]
    : [store.get('classCode')]
  // Each code is followed by a colon: C7 and MAT give "C7:MAT:", and a class alone gives "C7:".
  // Encoding the codes one by one keeps a colon inside a code from passing for a separator.
  const place = codes.map(code => `${encodeURIComponent(code)}:`).join('')
  return { address: `${store.get('NUX_URL')}u=${encodeURIComponent(store.get('UserName'))}&ci=${place}&returnurl=velmonta_return_url` }
}

/**
 * Reads the store at the moment of the call, so values must be set before it. The callers await
 * it, so that the details are in place when the window opens.
 */
const storeHandOffDetails = () =>
  setSharedPreferences({
    serverHost: store.get('socket_server_ip'),
    returnPage: store.get('redirectTo'),
    bookReader: WM1orWM2,
    schoolCode: store.get('schoolcode'),
    userName: store.get('UserName'),
    serviceHost: store.get('SERVICE_URL'),
    webUserId: store.get('WebUserID'),
    bookId: store.get('bookid'),
    reportsFolder: store.get('MOBILE_REPORTS_VD'),
  })
