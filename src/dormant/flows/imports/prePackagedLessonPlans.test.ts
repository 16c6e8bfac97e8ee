/*
 * Checks the lesson plan import from two sides: the request, which must survive a failure, and the
 * XML readers, which are called directly with small packages. The main test fills some tables with
 * older rows, runs the readers twice over one package and then reads each table. Its expectations
 * therefore show at once which columns are updated, which are kept, and that a repeated import
 * adds no rows.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { fillTables, setSchoolFaults, toasts } from '../../../testing/device'
import { packageOf, resetForImport } from '../../../testing/imports'
import { valuesOf } from '../../../testing/storedRows'
import {
  callingPreloadedLessonPlanPackageRequest,
  insertChapterPlans,
  insertLearningOutcomes,
  insertLessonMetadatas,
  insertLessonPlans,
  insertTCTResourceResp,
} from './prePackagedLessonPlans'

beforeEach(resetForImport)

// The failure is reported by one toast, and the promise must not reject, because the import of a
// whole plan goes on with the tests afterwards.
test('a failed request stores nothing and resolves', async () => {
  await setSchoolFaults([{ fault: 'offline', operation: 'PrePackagedLessonPlanMetadatas' }])
  await callingPreloadedLessonPlanPackageRequest({ classId: '17', planClassId: '1701' })
  expect(toasts()).toHaveLength(1)
  expect(await valuesOf(sql`select * from LessonPlanAsset`)).toEqual([])
})

test('the readers store the XML form, twice over, and keep what belongs to the device', async () => {
  // The older rows probe the keys: the same day in two languages, a lesson plan with the device's
  // own schedule and mark, and a skill of a package that is not imported.
  await fillTables({
    TaskDetails: [
      { UserId: '501', TopicId: '7', TopicName: 'Stored', Day: '1', Description: 'Old' },
      { UserId: '501', TopicId: '7', TopicName: 'Stored', Day: '1', Description: 'Hindi', languageCode: 'en-hi' },
    ],
    LessonPlanAsset: [{ UserId: '501', LessonPlanId: '71', LessonPlanname: 'Old', ScheduleUserID: '9', IsMarked: 'True' }],
    MetadataSkills: [{ PackageID: 99, Title: 'Of another plan' }],
  })
  const content = packageOf(`
    <TeacherClassLessonPlanDetails>
      <ChapterPlanDetails>
        <ChapterPlans ChapterId="7" Class="VII" Chapter="Heat" Concepts="Sun's heat">
          <TaskDetails Day="1" Description="Touch"/><TaskDetails Day="2" Description="Measure"/>
        </ChapterPlans>
      </ChapterPlanDetails>
      <LessonPlanDetails>
        <LessonPlan LessonPlanAssetID="71" LessonPlanName="Hot" ScheduleUserID="0" IsMarked="False" orderId="2"/>
        <LessonPlan LessonPlanAssetID="72" LessonPlanName="Cold" ScheduleUserID="0" IsMarked="False"/>
      </LessonPlanDetails>
    </TeacherClassLessonPlanDetails>
    <theme>Energy</theme>
    <ResourceCategory><E0011>Ask~%!~<b>Touch</b>~%!~Tell</E0011><userDefinemetadata packageID="71" text="&lt;metadata/&gt;"/></ResourceCategory>
    <TCTResourceResp>
      <resource resid="1" LessonPlanAssetID="71" code="E0011" respath="Root/ClassVII/a.xml" AssetSubTypeName="StandardTest"/>
      <resource resid="2" LessonPlanAssetID="71" code="E0099" respath="Resources/b.pdf" AssetSubTypeName="File"/>
      <resource resid="2" LessonPlanAssetID="72" respath="Resources/b.pdf" AssetSubTypeName="Home Work"/>
    </TCTResourceResp>
    <LessonMetadatas><LessonMetadata ElementId="2" ElementName="Opening" ParentId="1" Code="E0011"/></LessonMetadatas>
    <SkillMetadatas><SkillMetadata packageId="71" id="1" title="Reads a thermometer"/></SkillMetadatas>`)
  const readers = [insertChapterPlans, insertLessonPlans, insertTCTResourceResp, insertLessonMetadatas, insertLearningOutcomes]
  // The list is spread twice, so the second round meets the rows of the first. Each reader is
  // awaited, so that they write one after the other.
  for (const read of [...readers, ...readers]) await read(content)

  expect(await valuesOf(sql`select Topics, Concepts from ChapterPlanGeneralInfo`)).toEqual([['Heat', 'Sun&#39;s heat']])
  // Day 1 gets the new description but keeps its stored topic name, which is not updated. The row
  // in the second language is untouched. Day 2 is new and takes "Heat" from the chapter element
  // around it.
  expect(await valuesOf(sql`select TopicName, Day, Description from TaskDetails order by Id`)).toEqual([
    ['Stored', '1', 'Touch'],
    ['Stored', '1', 'Hindi'],
    ['Heat', '2', 'Measure'],
  ])
  // Plan 71 takes the new name and order but keeps schedule 9 and its mark, although the package
  // says 0 and False. Plan 72 has no orderId and gets 0.
  expect(await valuesOf(sql`select LessonPlanname, ScheduleUserID, IsMarked, orderId from LessonPlanAsset order by Id`)).toEqual([
    ['Hot', '9', 'True', 2],
    ['Cold', '0', 'False', 0],
  ])
  // Resource 2 has two rows because two lesson plans use it. Code E0099 has no description in the
  // package, so its StageDesc is empty. Just the StandardTest gets a quiz status, and "Root/" is
  // cut while "Resources/" stays.
  expect(await valuesOf(sql`select respath, resType, inclassQuizStatus, StageDesc, Theme from LessonResources order by Id`)).toEqual([
    ['ClassVII/a.xml', 'StandardTest', 'not started', 'Ask*Touch<br/>*Tell', 'Energy'],
    ['Resources/b.pdf', 'Digital Assets', '', '', 'Energy'],
    ['Resources/b.pdf', 'Home Work', '', '', 'Energy'],
  ])
  // The XML parser resolves the entities, so the text is stored with real angle brackets.
  expect(await valuesOf(sql`select packageId, text from UserDefineMetadata`)).toEqual([['71', '<metadata/>']])
  expect(await valuesOf(sql`select code, MetaDataName from ADVLessonPlanStages`)).toEqual([['E0011', 'Opening']])
  // Skills are replaced by package: 99 keeps its row, and 71 has one row after two rounds.
  expect(await valuesOf(sql`select Title from MetadataSkills order by Id`)).toEqual([['Of another plan'], ['Reads a thermometer']])
})

// The metadata texts are siblings of the resource list, so an empty list must not stop them.
test('metadata texts are stored also when the package has no resources', async () => {
  await insertTCTResourceResp(
    packageOf('<ResourceCategory><userDefinemetadata packageID="71" text="x"/></ResourceCategory><TCTResourceResp/>'),
  )
  expect(await valuesOf(sql`select packageId from UserDefineMetadata`)).toEqual([['71']])
})
