/*
 * Opens a period by its id and checks the page it leads to and the stored values.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { store } from '../../../base/store/store'
import { closeClassPage, openSlot } from '../../../testing/liveClass'
import { expectOpened, resetDevice } from '../../../testing/screen'
import { InitReqVarForTeachConResShar } from './scheduledClass'

beforeEach(resetDevice)
afterEach(closeClassPage)

test('opens a scheduled class by the id of its period', async () => {
  // The slot starts in Preview mode, so the Launch expected below can only come from the tested
  // call.
  await openSlot({ mode: 'Preview' })
  await InitReqVarForTeachConResShar(['2'])
  await expectOpened('TeachingConectResoursceSharing')
  expect([store.get('ResSharMode'), store.get('businessIdentifier')]).toEqual(['Launch', 'VII-B'])
})
