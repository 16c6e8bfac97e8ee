/*
 * Times the import of a lesson plan and its tests into the database. Both replies are requested,
 * unpacked and turned into text while the page gets ready, so the network stays out of the
 * measured time. Each call then parses the texts anew, stores the plan before the tests, and
 * checks the number of stored rows before it returns the time.
 */
import { sql } from '../../../src/base/sql/sql'
import { store } from '../../../src/base/store/store'
import { elementsOf, readXml } from '../../../src/base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../../src/database/access'
import { storePrePackagedMetadata } from '../../../src/dormant/flows/imports/prePackagedContent'
import { requestPlanMetadata, requestTestMetadata } from '../../../src/dormant/flows/imports/prePackagedRequests'
import { storePrePackagedTests } from '../../../src/dormant/flows/imports/prePackagedTests'
import { page } from '../../../src/frame/lifecycle/page'
import { hndlWSResp } from '../../../src/webservice/zip'

declare global {
  interface Window {
    /** Stores the plan, into empty tables or over the last import, and returns the time from its texts to the last commit. */
    importPlan(isFirstTime: boolean): Promise<number>
  }
}

/** Mathematics of class I in the large world: 15 chapters of 10 resources. */
const plan = { classId: '11', planClassId: '1103' }
const SIZE = { chapters: 15, resources: 150, questions: 300 }

page('BenchmarkImports', {
  async ready() {
    store.set('UserID', 501)
    store.set('Schoolcode', 'DEMO')
    const metadata = textOf(await hndlWSResp(await requestPlanMetadata(plan)))
    const tests = textOf(withEnoughQuestions(await hndlWSResp(await requestTestMetadata(plan))))
    // Set last, so the function exists on the window only once both texts are there.
    window.importPlan = isFirstTime => timeToImport(metadata, tests, isFirstTime)
  },
})

const textOf = (content: Element) => new XMLSerializer().serializeToString(content)

/** The generated tests are short, so their questions are repeated, each with four choices. */
function withEnoughQuestions(content: Element): Element {
  const questions = elementsOf(content, 'Question')
  const [choice] = elementsOf(content, 'QuestionChoice')
  // Each turn adds one question, taking the existing ones in rotation: with 20 questions, 280
  // turns give each 14 copies. The new choices are all copies of the first one.
  for (let index = questions.length; index < SIZE.questions; index++) {
    const question = questions[index % questions.length]
    question?.after(question.cloneNode(true))
    choice?.after(...Array.from({ length: 4 }, () => choice.cloneNode(true)))
  }
  return content
}

async function timeToImport(metadata: string, tests: string, isFirstTime: boolean): Promise<number> {
  const tables = [sql`Subject`, sql`Topic`, sql`LessonResources`, sql`Tests_metadata`, sql`Questions`, sql`QuestionChoices`]
  // Emptying the tables happens before the clock starts. Without it, the import meets the rows of
  // the last one.
  if (isFirstTime) await ExecArrOfQrys(tables.map(table => sql`delete from ${table}`))
  const begun = performance.now()
  await storePrePackagedMetadata(readXml(metadata).documentElement, plan)
  await storePrePackagedTests(readXml(tests).documentElement)
  const time = performance.now() - begun
  const [stored] = await selectRecords(sql`
    select (select count(*) from Topic where ParentId = 0) as chapters, (select count(*) from LessonResources) as resources,
      (select count(*) from Questions) as questions`)
  // The texts are compared, so the columns of the query must keep the order of the keys in SIZE.
  // An import over the last one must end with the same counts, so rows that were added twice would
  // throw here.
  if (JSON.stringify(stored) !== JSON.stringify(SIZE)) throw new Error(`Stored ${JSON.stringify(stored)}, not ${JSON.stringify(SIZE)}.`)
  return time
}
