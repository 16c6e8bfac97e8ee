import { worldNamed } from '../../../school/world/worlds'
import { sql } from '../../../src/base/sql/sql'
import { soapEndpoint } from '../../../src/base/wire/serverAddress'
import { deleteRecordsFromTable, insertRecordsToTable } from '../../../src/database/access'
import { page } from '../../../src/frame/lifecycle/page'
import { encryptSenData } from '../../../src/plugin/encryption'
import { setServiceAndUserDetails, setUserLoginDetails } from '../../../src/plugin/storedValues'
import { getDownloadedSubjectDetails, sync } from '../../../src/plugin/synchronisation'

declare global {
  interface Window {
    /** Returns the total time, and the longest time for which the page was blocked. */
    synchronise(): Promise<{ time: number; longestBlock: number }>
  }
}

const { teachers, classes, organisation } = worldNamed('large')
const [teacher] = teachers
const [firstClass] = classes

/** Passes the device's callbacks to the step that waits for them. */
let next: { succeed(): void; fail(error: Error): void } | undefined

const reported = () =>
  new Promise<void>((succeed, fail) => {
    next = { succeed, fail }
  })

page('BenchmarkSync', {
  async ready() {
    await signIn()
    window.synchronise = synchronise
  },
  on: {
    syncCompleted: () => next?.succeed(),
    updateOverallPercentageChart: percent => percent === 100 && next?.succeed(),
    errorLogPopUp: (message, log) => next?.fail(new Error(`${message}: ${log}`)),
  },
})

async function signIn(): Promise<void> {
  if (!teacher) throw new Error('The school has no teacher.')
  const [userName = '', password = ''] = await encryptSenData([teacher.loginName, teacher.password])
  await insertRecordsToTable('UserDetails', ['UserID', 'UserName', 'Password'], [[teacher.id, userName, password]])
  await setUserLoginDetails(teacher.id, true)
  await setServiceAndUserDetails({
    method: 'GetData',
    endpoint: soapEndpoint(),
    parameterName: 'XmlInputText',
    userId: teacher.id,
    organizationId: organisation.id,
  })
}

/** Empties the synchronised tables, as on a new device. */
async function forgetEverything(): Promise<void> {
  for (const table of ['LicenseTracking', 'Subject', 'Topic', 'LessonResources', 'PrepackgedLessonPlanDownload'] as const) {
    await deleteRecordsFromTable(table, sql``)
  }
}

/** The first synchronisation of a teacher, and the download of one class. */
async function synchronise() {
  await forgetEverything()
  const blocks = watchForBlocks()
  const begun = performance.now()
  await Promise.all([reported(), sync(['SUBJECT_DETAILS', 'LEARNING_TOOL', 'CONTANCT_DETAILS', 'NOTIFICATION_COUNT', 'DISCLAIMER'], 1, 1)])
  await Promise.all([reported(), getDownloadedSubjectDetails(firstClass?.id ?? '')])
  return { time: performance.now() - begun, longestBlock: blocks.end() }
}

/** The delay of a timer tick measures how long the main thread was blocked. */
function watchForBlocks() {
  let last = performance.now()
  let longest = 0
  const timer = setInterval(() => {
    const now = performance.now()
    longest = Math.max(longest, now - last)
    last = now
  })
  return {
    end() {
      clearInterval(timer)
      return longest
    },
  }
}
