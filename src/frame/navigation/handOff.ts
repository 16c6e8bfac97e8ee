import { WM1orWM2 } from '../../base/settings/configuration'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { launchApp } from '../../plugin/launchers'
import { busy } from '../lifecycle/busy'
import { currentAddress } from './currentPage'
import { redirectOnline } from './navigation'

/** Opens the external teacher web app at the selected class. Does nothing if the class has no code. */
export async function fetchClassCode(): Promise<void> {
  const [subject] = await selectRecords<{ ClassCode: string }>(sql`
    select distinct ClassCode from Subject where UserID = ${store.get('UserID')} and ClassId = ${store.get('ClassId')}`)
  if (!subject) return
  store.set('classCode', subject.ClassCode)
  await RedirectToNUX()
}

/** The action of a content list's button for the teacher web app. Undefined if the class or the school does not use it. */
export const openWebAppFromList = () =>
  store.get('classType') === 'Higher Secondary' && store.get('NUX_URL') ? () => busy(fetchSubjectTopicCode) : undefined

/** Opens the external teacher web app at the selected topic. */
export async function fetchSubjectTopicCode(): Promise<void> {
  const [topic] = await selectRecords<{ SubjectCode: string; ClassCode: string; TopicCode: string }>(sql`
    select SubjectCode, ClassCode, TopicCode from Subject join Topic on Subject.planclasid = Topic.PlanClassId
    where Topic.TopicID = ${store.get('TopicID')}`)
  if (!topic) return
  store.set('subjectCode', topic.SubjectCode)
  store.set('classCode', topic.ClassCode)
  store.set('topicCode', topic.TopicCode)
  await RedirectToNUX()
}

async function RedirectToNUX(): Promise<void> {
  store.set('FromPage', 'nuxPage')
  store.set('currentPage', currentAddress())
  await redirectOnline('intermediate_page')
}

/** Opens the web reports. Unlike the menu's entry, it keeps `isFromPage`, which selects one book's report. */
export async function redirectingToReportsPage(): Promise<void> {
  store.set('currentPage', currentAddress())
  await redirectOnline('intermediate_page', () => store.set('FromPage', 'reportPage'))
}

/** Opens the e-book reader app. Its two versions identify the teacher by different parameters. Not used by the app. */
export function redirectplugin(): Promise<boolean> {
  const service = store.get('SERVICE_URL')
  const org = store.get('schoolcode')
  return WM1orWM2 === 'WM1'
    ? launchApp('wendmark', { org, user: store.get('UserName'), bookId: '', altServiceURL: service })
    : launchApp('wm2', {
        org,
        userId: store.get('WebUserID'),
        bookId: store.get('bookid'),
        authenticationToken: service,
        altServiceURL: service,
      })
}
