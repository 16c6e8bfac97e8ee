/*
 * Runs the import of pre-packaged tests and checks the rows, reply files, requests and page state
 * that it leaves. The first three tests go through callingPreloadedPackageRequestTest, so request
 * and cleanup take part; the last two hand a small package straight to storePrePackagedTests and
 * exercise only the mapping and the write. The tests share the device state that resetForImport
 * prepares, and their row counts rely on starting with empty tables.
 */
import { beforeEach, expect, test } from 'vitest'
import { ShownFailure } from '../../../base/failure'
import { sql } from '../../../base/sql/sql'
import { IsFileExists, listReplyFolders } from '../../../plugin/files'
import { fillTables, setSchoolFaults } from '../../../testing/device'
import { failWrites, packageOf, resetForImport } from '../../../testing/imports'
import { requests } from '../../../testing/screen'
import { valuesOf } from '../../../testing/storedRows'
import { callingPreloadedPackageRequestTest, storePrePackagedTests } from './prePackagedTests'

/**
 * One select holds a scalar count per table, so valuesOf gives a single row and flat() turns it
 * into a list in the order of `tables`.
 */
const rowCounts = async () => {
  const tables = [sql`Tests_metadata`, sql`TestSection`, sql`Questions`, sql`QuestionChoices`]
  return (await valuesOf(sql`select ${tables.map(table => sql`(select count(*) from ${table})`)}`)).flat()
}

beforeEach(resetForImport)

test('imports the reply with its pictures, and a second run replaces only its own rows', async () => {
  // The stored test has the key that the import writes, so it must be updated in place. The
  // question has ViewType 'Preview' while imported ones get 'Review', so it must survive the
  // replacement.
  await fillTables({
    Tests_metadata: [{ TestID: 170201701, UserID: 501, ScheduledUserId: 0, ViewType: '', Downloaded: 1, CreatedBy: 'standard' }],
    Questions: [{ AssetID: 170201701, ViewType: 'Preview' }],
  })
  await callingPreloadedPackageRequestTest()
  const counts = await rowCounts()
  // With an empty table, the equal counts after the second run would prove nothing.
  expect(counts).not.toContain(0)
  await callingPreloadedPackageRequestTest()

  expect(await rowCounts()).toEqual(counts)
  expect(requests('classId="1" planClassId="0"')).toHaveLength(2)
  // TopicId and DispScore are taken from the reply. Downloaded stays 1, although a new row would
  // get the not-downloaded code.
  expect(await valuesOf(sql`select TopicId, DispScore, Downloaded, CreatedBy from Tests_metadata where TestID = 170201701`)).toEqual([
    [170201, '1', 1, 'standard'],
  ])
  expect(await valuesOf(sql`select distinct ViewType, mode from Questions order by 1`)).toEqual([
    ['Preview', null],
    ['Review', 'online'],
  ])
  // The src is stored without a leading slash, so the check adds one before it looks for the file.
  const [text] = (await valuesOf(sql`select QuestionText from Questions where QuestionText like '%<img%'`)).flat()
  expect(await IsFileExists(`/${/<img[^>]* src=["']([^"']+)/.exec(String(text))?.[1]}`)).toBe(true)
})

test('a failed request stores nothing and resolves', async () => {
  await setSchoolFaults([{ fault: 'serverError', operation: 'PrePackagedTestMetadatas' }])
  // The plain await is part of the check: a rejection here would fail the test.
  await callingPreloadedPackageRequestTest()
  expect(await rowCounts()).toEqual([0, 0, 0, 0])
})

test('a failed write rejects, and leaves neither rows nor files nor a blocked page', async () => {
  // Choices are the last of the four tables to be written, so the zero counts show that the
  // earlier inserts are undone too.
  await failWrites(sql`insert on QuestionChoices`)
  await expect(callingPreloadedPackageRequestTest()).rejects.toThrow(ShownFailure)
  expect(await rowCounts()).toEqual([0, 0, 0, 0])
  expect(await listReplyFolders()).toEqual([])
  expect(document.documentElement.dataset.state).toBe('ready')
})

/**
 * One absolute and one relative uri, in different quotes. The choice names only its question, and
 * gets its assestId 7 from question 1 of the next test.
 */
const choices = `<QuestionChoices>
  <QuestionChoice QuestionId="1"><![CDATA[<matimage uri="https://a.in/b.png"></matimage><matimage uri='c.png'/>]]></QuestionChoice>
</QuestionChoices>`

test('only relative paths get the folder, and only an essay has a word limit', async () => {
  // The folder `/zip/` loses its leading slash, so a.png becomes zip/a.png. Question 3 has a limit
  // of 50 but type 203, so it stores 0; question 2 is an essay without a limit and stores 0 too.
  await storePrePackagedTests(
    packageOf(`<ExtractedDirectoryPath>/zip/</ExtractedDirectoryPath>
      <Question Qid="1" AssetID="7" QuestionType="10" NoOfWordsAllowed="50"><![CDATA[<img src='a.png'><img src="http://a.in/b.png">]]></Question>
      <Question Qid="2" AssetID="7" QuestionType="10"/>
      <Question Qid="3" AssetID="7" QuestionType="203" NoOfWordsAllowed="50">Ravi's</Question>${choices}`),
  )
  expect(await valuesOf(sql`select QuestionText, NoOfWordsAllowed from Questions order by Id`)).toEqual([
    [`<img src='zip/a.png'><img src="http://a.in/b.png">`, '50'],
    ['', '0'],
    ["Ravi's", '0'],
  ])
  expect(await valuesOf(sql`select assestId, ChoiceText from QuestionChoices`)).toEqual([
    ['7', `<img src="https://a.in/b.png"></img><img src='zip/c.png'/>`],
  ])
})

test('choices without any question are not stored', async () => {
  await storePrePackagedTests(packageOf(choices))
  expect(await rowCounts()).toEqual([0, 0, 0, 0])
})
