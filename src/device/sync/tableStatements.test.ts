/*
 * Passes tables through the reply reader and runs the statements it returns, then compares the
 * rows in the database. Each call of `store` stands for one reply of the school, so a second call
 * shows what an update changes and what it leaves alone. Local changes, such as a finished
 * download, are written with plain SQL in between. A table's `key` and `scope` decide which
 * existing rows are matched, kept or deleted.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../base/sql/sql'
import { fillTables } from '../../testing/device'
import { transaction } from '../database/client'
import { readReply } from './replyReader'
import type { TableRows } from './tableStatements'

beforeEach(async () => {
  await fillTables({})
  // The expectations list whole tables, so no row of the test device may remain.
  await transaction([
    sql`delete from LessonResources`,
    sql`delete from Atlas`,
    sql`delete from TaskDetails`,
    sql`delete from UserDefineMetadata`,
  ])
})

/** As it comes from the school. */
async function store(...tables: TableRows[]): Promise<void> {
  // Goes through JSON text, so the values take the same way as a real reply, including the
  // treatment of texts.
  const { statements } = await readReply(JSON.stringify({ time: '', accountVersion: '', change: '', tables }))
  await transaction(statements)
}

const rowsOf = async (query: ReturnType<typeof sql>) => (await transaction([query]))[0]

/**
 * `more` comes last and so replaces the defaults, for example the path.
 */
const resource = (resid: string, more = {}) => ({
  LessonPlanAssetId: '',
  ScheduleDetailId: '',
  resid,
  code: null,
  assetId: `asset ${resid}`,
  resname: 'old name',
  respath: `server/${resid}.mp4`,
  ...more,
})

/**
 * `code` belongs to the key although it is often null. SQL's `=` never matches NULL, so with a
 * plain comparison each update would add a second row.
 */
const resources = (...rows: TableRows['rows']): TableRows => ({
  name: 'LessonResources',
  key: ['ScheduleDetailId', 'LessonPlanAssetId', 'resid', 'code'],
  rows,
})

test('an update keeps what belongs to the device', async () => {
  await store(resources(resource('1'), resource('2'), resource('2', { code: 'E0011' })))
  await transaction([
    sql`update LessonResources set Downloaded = '1', fileSizeInMb = '2.5', respath = 'device/1/film.mp4', TransactionType = 'x' where resid = '1'`,
  ])
  // Leaves out the row with code E0011. As the table has no scope, that row must stay as it was.
  await store(resources(resource('1', { resname: 'new' }), resource('2', { resname: 'new', respath: 'server/moved.mp4' }), resource('3')))
  // Resource 1 is downloaded and keeps its device path, while 2 is not and takes the new one. The
  // 'x' survives because start values are for new rows only.
  expect(
    await rowsOf(
      sql`select resid, code, resname, respath, Downloaded, fileSizeInMb, TransactionType from LessonResources order by resid, code`,
    ),
  ).toEqual([
    { resid: '1', code: null, resname: 'new', respath: 'device/1/film.mp4', Downloaded: '1', fileSizeInMb: '2.5', TransactionType: 'x' },
    { resid: '2', code: null, resname: 'new', respath: 'server/moved.mp4', Downloaded: '0', fileSizeInMb: null, TransactionType: '' },
    { resid: '2', code: 'E0011', resname: 'old name', respath: 'server/2.mp4', Downloaded: '0', fileSizeInMb: null, TransactionType: '' },
    { resid: '3', code: null, resname: 'old name', respath: 'server/3.mp4', Downloaded: '0', fileSizeInMb: null, TransactionType: '' },
  ])
})

const fileOf = (resid: string) => rowsOf(sql`select Downloaded, respath from LessonResources where resid = ${resid}`)

test('a file that the school replaces is offered for download again', async () => {
  await store(resources(resource('1'), resource('2')))
  const finishDownloads = () => transaction([sql`update LessonResources set Downloaded = '1', respath = 'device/' || resid`])
  await finishDownloads()
  // The comparison must be with the path the school sent before, since `respath` now holds the
  // device's own. Resource 1 went from server/1.mp4 to server/new.mp4 and loses its download; 2 is
  // unchanged.
  await store(resources(resource('1', { respath: 'server/new.mp4' }), resource('2')))
  expect([await fileOf('1'), await fileOf('2')]).toEqual([
    [{ Downloaded: '0', respath: 'server/new.mp4' }],
    [{ Downloaded: '1', respath: 'device/2' }],
  ])
  await finishDownloads()
  // The same path a second time is no replacement, so the new download stays.
  await store(resources(resource('1', { respath: 'server/new.mp4' })))
  expect(await fileOf('1')).toEqual([{ Downloaded: '1', respath: 'device/1' }])
})

test('a file that an earlier version of the app downloaded counts as unchanged', async () => {
  await store(resources(resource('1')))
  // Without a `schoolPath` there is nothing to compare with. The next reply only supplies the
  // path, and a change is noticed from the one after it.
  await transaction([sql`update LessonResources set Downloaded = '1', respath = 'device/1', schoolPath = null`])
  await store(resources(resource('1', { respath: 'server/new.mp4' })))
  expect(await fileOf('1')).toEqual([{ Downloaded: '1', respath: 'device/1' }])
  await store(resources(resource('1', { respath: 'server/newer.mp4' })))
  expect(await fileOf('1')).toEqual([{ Downloaded: '0', respath: 'server/newer.mp4' }])
})

test.each(["Sam's", 'Sam&#39;s', 'Sam&amp;#39;s', 'Sam&apos;s', 'Sam%27s'])(
  'a file is still the same if the school, or an earlier version of the app, wrote %s',
  async name => {
    // The percent sign before .mp4 begins no valid escape, and `decodeURIComponent` would throw on
    // it. The comparison has to cope with such names.
    const sent = resource('1', { respath: "server/Sam's café at 100%.mp4" })
    await store(resources(sent))
    const path = `server/${name} caf&eacute; at 100%.mp4`
    // Stores the earlier path in another spelling of the same name. Taken literally it differs,
    // and the file would be offered for download again.
    await transaction([sql`update LessonResources set Downloaded = '1', respath = 'device/1', schoolPath = ${path}`])
    await store(resources(sent))
    expect(await fileOf('1')).toEqual([{ Downloaded: '1', respath: 'device/1' }])
  },
)

test('a web link follows the school to a new address', async () => {
  await store(resources(resource('1', { respath: 'https://old.org/', Downloaded: '1' })))
  // A downloaded file keeps its device path, but a link has no file on the device. The new address
  // must win although the row says Downloaded.
  await store(resources(resource('1', { respath: 'https://new.org/', Downloaded: '1' })))
  expect(await rowsOf(sql`select respath from LessonResources`)).toEqual([{ respath: 'https://new.org/' }])
})

test('a lesson plan follows the school to its next period', async () => {
  for (const ScheduleDetailID of ['81', '95'])
    await store({ name: 'LessonPlanAsset', key: ['LessonPlanId'], rows: [{ LessonPlanId: '1', LessonPlanname: 'Heat', ScheduleDetailID }] })
  expect(await rowsOf(sql`select ScheduleDetailID from LessonPlanAsset`)).toEqual([{ ScheduleDetailID: '95' }])
})

test('with a scope, unlisted rows are deleted and the others keep their local state', async () => {
  const atlas = (...ids: number[]): TableRows => ({
    name: 'Atlas',
    scope: {},
    key: ['ResourceId'],
    rows: ids.map(id => ({ ResourceId: id, ResourceName: `Map ${id}` })),
  })
  await store(atlas(1, 2))
  await transaction([sql`update Atlas set Downloaded = 1`])
  // Map 1 is no longer listed and goes, 2 keeps its Downloaded of 1, and 3 starts with 0.
  await store(atlas(2, 3))
  expect(await rowsOf(sql`select ResourceId, Downloaded from Atlas order by ResourceId`)).toEqual([
    { ResourceId: 2, Downloaded: 1 },
    { ResourceId: 3, Downloaded: 0 },
  ])
  // An empty list with a scope means that the school has none left, so all rows go.
  await store(atlas())
  expect(await rowsOf(sql`select ResourceId from Atlas`)).toEqual([])
})

test('without a key, the rows of the scope are replaced and no others', async () => {
  const days = (topics: string[], Day: string): TableRows => ({
    name: 'TaskDetails',
    scope: { TopicId: topics, CreatedBy: 'standard' },
    rows: topics.map(TopicId => ({ TopicId, Day, CreatedBy: 'standard' })),
  })
  await store(days(['1', '2', '3'], 'old'))
  // Topic 1 is in the scope of the next reply, but this row's creator is not, so it survives.
  // Topic 3 survives because the reply does not list it.
  await fillTables({ TaskDetails: [{ TopicId: '1', Day: 'own', CreatedBy: 'my' }] })
  await store(days(['1', '2'], 'new'))
  expect(await rowsOf(sql`select TopicId, Day from TaskDetails order by TopicId, Day`)).toEqual([
    { TopicId: '1', Day: 'new' },
    { TopicId: '1', Day: 'own' },
    { TopicId: '2', Day: 'new' },
    { TopicId: '3', Day: 'old' },
  ])
})

test('texts arrive in the form that screens read', async () => {
  await store(
    { name: 'UserDefineMetadata', key: ['packageId'], rows: [{ packageId: '1', text: `<p title="2 * 3">It's "5" \\ नदी</p>` }] },
    resources(resource('1', { resname: "Potter's * wheel", WorkBookType: null })),
  )
  // The asterisk is replaced in this table's text but not in a resource's name below. Apostrophes
  // are encoded in both, while quotes, backslashes and other scripts stay.
  expect(await rowsOf(sql`select text from UserDefineMetadata`)).toEqual([{ text: `<p title="2 ~%!~ 3">It&#39;s "5" \\ नदी</p>` }])
  expect(await rowsOf(sql`select resname, WorkBookType, AssetSubTypeCode from LessonResources`)).toEqual([
    { resname: 'Potter&#39;s * wheel', WorkBookType: '', AssetSubTypeCode: '' },
  ])
})

// Names of tables and columns cannot be bound as SQL parameters, so they are checked against the
// known ones. 'constructor' is included because plain objects inherit a property of that name,
// which a simple lookup would find.
test.each<[what: string, table: TableRows, message: string]>([
  ['a table that is none of its own', { name: 'UserDetails', scope: {}, rows: [] }, 'The school may not write into UserDetails.'],
  ['a table that is none', { name: 'constructor', scope: {}, rows: [] }, 'The school may not write into constructor.'],
  ['an unknown column', { name: 'Atlas', rows: [{ 'ResourceId) --': 1 }] }, 'Atlas has no column ResourceId) --.'],
  ['an unknown column in the key', { name: 'Atlas', key: ['1=1'], rows: [{ ResourceId: 1 }] }, 'Atlas has no column 1=1.'],
  ['an unknown column in the scope', { name: 'Atlas', scope: { '1=1 or Id': 1 }, rows: [] }, 'Atlas has no column 1=1 or Id.'],
  ['rows of two kinds', { name: 'Atlas', rows: [{ ResourceId: 1 }, { Code: 'A' }] }, 'The rows for Atlas have different columns.'],
])('refuses %s', async (_, table, message) => {
  await expect(store(table)).rejects.toThrow(message)
})

test('a resource without a creator is one of the school', async () => {
  // An explicit null counts like a missing value here, and the start values take its place.
  await store(resources(resource('1', { CreatedBy: null, IsDisplay: null, TransactionType: null })))
  expect(await rowsOf(sql`select CreatedBy, IsDisplay, TransactionType from LessonResources`)).toEqual([
    { CreatedBy: 'standard', IsDisplay: 1, TransactionType: '' },
  ])
})

test('texts are decoded before their apostrophes are encoded', async () => {
  const reply = String.raw`{"tables":[{"name":"TaskDetails","rows":[{"TopicName":"f\u0027\u0027(x) &ldquo;A&rdquo;","HomeWork":"[{\"Url\":\"&quot;\"}]"}]}]}`
  await transaction((await readReply(reply)).statements)
  // In the other order, decoding would undo the &#39; just written. HomeWork is itself JSON and
  // keeps its &quot;, since a bare quote would end the inner string early.
  expect(await rowsOf(sql`select TopicName, HomeWork from TaskDetails`)).toEqual([
    { TopicName: 'f&#39;&#39;(x) “A”', HomeWork: '[{"Url":"&quot;"}]' },
  ])
})
