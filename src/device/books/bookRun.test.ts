/*
 * Follows one run of a book and checks when its progress is queued for upload: opening and closing
 * it is not enough, a new place is.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../base/sql/sql'
import { fillTables } from '../../testing/device'
import { resetDevice } from '../../testing/screen'
import { transaction } from '../database/client'
import { startBookRun } from './bookRun'

/**
 * Must match the ids in the LessonResources row below, from which startBookRun builds its key;
 * otherwise the bookmark would not be found.
 */
const key = { userID: '501', courseAssetID: '12', CSAssetID: '13' }

beforeEach(async () => {
  await resetDevice()
  await fillTables({
    LessonResources: [{ UserId: '501', assetId: '7', packageAssetId: '12', contentStructureAssestId: '13', Downloaded: '1' }],
  })
})

/** The places that wait for the school. */
async function waitingPlaces() {
  const [rows = []] = await transaction([sql`select data ->> 'cmi_lesson_location' as place from scoUploadableData`])
  return rows.map(({ place }) => place)
}

test.each([
  ['has a bookmark', [{ ...key, cmi_lesson_location: '3', cmi_suspend_data: '{}' }], '3'],
  ['has never been opened here', [], '1'],
])('a book that %s waits for the school only once a page was turned', async (_, scoUserTrackData, place) => {
  await fillTables({ scoUserTrackData })
  const run = await startBookRun('501', '7')
  // Place 3 equals the bookmark. Without a record, the first value set, 1, counts as the one at
  // opening, so neither is a change.
  await Promise.all([run.set('cmi.suspend_data', '{}'), run.set('cmi.core.lesson_location', place)])
  await Promise.all([run.set('cmi.core.session_time', '00:00:09'), run.set('cmi.core.exit', 'suspend')])
  // The place is stored although nothing is queued.
  expect([await waitingPlaces(), await run.get('cmi.core.lesson_location')]).toEqual([[], place])
  // 4 differs from the place at opening, which queues the record.
  await run.set('cmi.core.lesson_location', '4')
  expect(await waitingPlaces()).toEqual(['4'])
})
