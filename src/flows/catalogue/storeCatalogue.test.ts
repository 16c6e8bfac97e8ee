/*
 * Feeds catalogue replies to parseAndInsertIntoDB and reads back the tables of topics and assets.
 * Together the cases show that a reply replaces the stored assets of one subject in one class
 * section, even when it is empty, and leaves the other section alone.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../base/sql/sql'
import { readXml, xml } from '../../base/wire/xml'
import { fillTables } from '../../testing/device'
import { resetDevice, setKeys } from '../../testing/screen'
import { valuesOf } from '../../testing/storedRows'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp } from '../../webservice/zip'
import { parseAndInsertIntoDB } from './storeCatalogue'

const maths = { classSectionId: '17901', subjectId: '1701100' }
/**
 * The columns that tie a stored row to `maths`; the two constants have to name the same subject.
 */
const owner = { UserID: '501', ClassSectionID: '17901', subjectid: '1701100' }

const reply = (content: string) =>
  readXml(`<ResponseData><Teacher><ClassSection><Subject>${content}</Subject></ClassSection></Teacher></ResponseData>`).documentElement
const storedTests = () => valuesOf(sql`select TestAssetID, TopicID, TestAssetName, createdBy from TestAsset order by 1, 2`)

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501 })
  // Test 70 is missing from every reply below and has to disappear. Test 99 has the same subject
  // but belongs to section 17902, so it has to stay.
  await fillTables({
    Topic: [{ ...owner, TopicID: '1', TopicTitle: 'Old title' }],
    TestAsset: [
      { ...owner, TestAssetID: '70', TopicID: '1', TestAssetName: 'Withdrawn', createdBy: 'Me' },
      { ...owner, ClassSectionID: '17902', TestAssetID: '99', TopicID: '1', TestAssetName: 'Of VII-B', createdBy: 'Me' },
    ],
  })
})

test("replaces the subject's assets, reads any spelling, and keeps one row for each topic", async () => {
  // Test 71 comes three times, under topics 1, 2 and 1 again, with different letter case and once
  // inside a Tests element. That must give two rows, one for each topic. Lesson 5 must not turn up
  // among the tests, and topic 0 is kept despite its empty name.
  const content = `
    <Topic Id="1" Name="Integers"><Test AssetId="71" name="Ravi's quiz" CreatedBy="Me"/></Topic>
    <topic id="2" name="Fractions"><Tests><test assetid="71" Name="Ravi's quiz" createdby="Me"/></Tests></topic>
    <Topic Id="1" Name="Integers"><Test AssetId="71" name="Ravi's quiz" CreatedBy="Me"/><Lesson AssetId="5"/></Topic>
    <Topic Id="0" Name=""/>`
  await parseAndInsertIntoDB(reply(content), maths, 'Test')
  expect(await storedTests()).toEqual([
    ['71', '1', "Ravi's quiz", 'Me'],
    ['71', '2', "Ravi's quiz", 'Me'],
    ['99', '1', 'Of VII-B', 'Me'],
  ])
  // The old title of topic 1 gives way to the one in the reply.
  expect(await valuesOf(sql`select TopicID, TopicTitle from Topic order by 1`)).toEqual([
    ['0', ''],
    ['1', 'Integers'],
    ['2', 'Fractions'],
  ])
})

// An empty subject is a valid answer, not a failure, so test 70 goes here too.
test("a reply without topics empties the subject's assets", async () => {
  await parseAndInsertIntoDB(reply(''), maths, 'Test')
  expect(await storedTests()).toEqual([['99', '1', 'Of VII-B', 'Me']])
})

// sendCompleteWSRequest accepts only the kinds in catalogueKinds, and Assessment is not one of
// them, so the request is built by hand. Its reply passes through hndlWSResp before it is stored.
test("stores the school's assessments, which have no topics", async () => {
  const request = xml`<GetAssets><GetAsset Type="Assessment" UserId="501" ClassSectionId="17901" SubjectId="1701100"/></GetAssets>`
  await parseAndInsertIntoDB(await hndlWSResp(await sendGeneralWebServiceRequest(request)), maths, 'Assessment')
  expect(await valuesOf(sql`select AssessmentAssetID, AssessmentAssetName, subjectid from AssessmentAsset order by 1`)).toEqual([
    ['17018017', 'Mathematics: Unit Test 1', '1701100'],
    ['17018027', 'Mathematics: Unit Test 2', '1701100'],
    ['17018037', 'Mathematics: Half-yearly Examination', '1701100'],
  ])
})
