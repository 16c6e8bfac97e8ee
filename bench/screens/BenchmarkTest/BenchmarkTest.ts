/*
 * Puts the long test's id and title in the store and gives it a fresh row marked as not
 * downloaded.
 */
import { longTest } from '../../../school/world/questions/oddTests'
import { rowInsertion } from '../../../src/base/sql/insertion'
import { sql } from '../../../src/base/sql/sql'
import { store } from '../../../src/base/store/store'
import { ExecArrOfQrys } from '../../../src/database/access'
import { page } from '../../../src/frame/lifecycle/page'

/** Chooses the long test for the preview. */
page('BenchmarkTest', {
  async ready() {
    store.set('AssetId', longTest.id)
    store.set('AssetName', longTest.title)
    // The old row is deleted first, so opening the page again does not leave two.
    await ExecArrOfQrys([
      sql`delete from Tests_metadata where TestID = ${longTest.id}`,
      rowInsertion('Tests_metadata', { TestID: Number(longTest.id), ViewType: '', Downloaded: 0 }),
    ])
  },
})
