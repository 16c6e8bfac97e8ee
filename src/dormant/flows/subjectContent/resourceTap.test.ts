/*
 * Checks what a tap on a listed resource opens or requests, and how the stored download states are
 * corrected when files are gone. The setup marks three rows as downloaded but stores only the file
 * of asset 1, so the rows of asset 2 are wrong from the start. Asset 2 belongs to two users, which
 * shows how far each correction reaches.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'
import { storeFile } from '../../../device/files/fileJobs'
import { selectListedResources } from '../../../flows/contentLists/listedResources'
import { fillTables } from '../../../testing/device'
import { alerts, requests, resetDevice, setKeys } from '../../../testing/screen'
import { checkPreloadedChapterContentFolderExistance, openResources } from './resourceTap'

const REPOSITORY = '/storage/BriselVelmonta'

/**
 * The last spread wins, so a test row can replace the user or add a sub type.
 */
const row = (assetId: string, Downloaded: string, more = {}) => ({
  ...{ UserId: '501', PlanClassId: '1902', TopicId: '190201', IsPreLoadedAsset: 1, scheduleUserId: '0', WorkBookType: '' },
  ...{ assetId, Downloaded, respath: `ClassIX/Science/Motion/${assetId}/film.mp4`, ...more },
})

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501, preLoadedDirectoryPath: REPOSITORY, ClassName: 'IX', SubjectName: 'Science' })
  setKeys({ subjectId: '1902', ChapterDropDown: '190201' })
  await storeFile(`${REPOSITORY}/ClassIX/Science/Motion/1/film.mp4`, new Blob(['film']))
  await fillTables({
    LessonResources: [row('1', '1'), row('2', '1'), row('2', '1', { UserId: '502' }), row('3', '0', { AssetSubTypeCode: 'ARC002' })],
  })
})

/**
 * Lists user 501 only, so the row of user 502 is not in the list but still appears in the states.
 * The scene is the third resource, asset 3.
 */
async function listWithScene() {
  const resources = await selectListedResources(sql`UserId = '501'`)
  const [, , scene] = resources
  if (!scene) throw new Error('The scene is not listed.')
  return { scene, list: { resources, showAsNotDownloaded: vi.fn(), showChapterDownload: vi.fn() } }
}

/**
 * The positions are asset 1, asset 2 of user 501, asset 2 of user 502 and asset 3.
 */
const states = async () =>
  (await selectRecords(sql`select Downloaded from LessonResources order by Id`)).map(({ Downloaded }) => Downloaded).join()

test('a tap on a scene opens augmented reality and downloads nothing', async () => {
  const { scene, list } = await listWithScene()
  // A rejection is swallowed here, because the alert and the missing requests are what the test
  // checks.
  await openResources(scene, list).catch(() => {})
  expect(alerts()).toEqual(['Failed to play content, please try again later'])
  expect(requests()).toEqual([])
})

test.each([
  ['Learning', [[true]]],
  ['ActivityCenter', []],
])('before a download in the list "%s", the rows of every user are corrected', async (activitiesType, buttonCalls) => {
  setKeys({ activitiesType })
  const { scene, list } = await listWithScene()
  await openResources(scene, list, { downloadsScene: true })
  expect(requests('LearningResources')).toHaveLength(1)
  // Asset 1 keeps its 1 because its file exists. Both rows of asset 2 drop to 0, although the list
  // is told about that asset only once.
  expect(await states()).toBe('1,0,0,0')
  expect(list.showAsNotDownloaded).toHaveBeenCalledWith(['2'])
  expect(list.showChapterDownload.mock.calls).toEqual(buttonCalls)
})

// A missing folder also resets asset 1, whose file is still stored. In a list of books the third
// state stays 1, because the correction leaves the row of user 502 alone; in a list of resources
// it changes too.
test.each([
  ['Motion', 'resources', '1,0,0,0'],
  ['A folder that is gone', 'resources', '0,0,0,0'],
  ['Motion', 'books', '1,0,1,0'],
  ['A folder that is gone', 'books', '0,0,1,0'],
])('the check of the chapter folder "%s" in a list of %s leaves the states %s', async (chapterName, kind, expected) => {
  const { list } = await listWithScene()
  await checkPreloadedChapterContentFolderExistance(chapterName, { ...list, holdsBooks: kind === 'books' })
  expect(await states()).toBe(expected)
})
