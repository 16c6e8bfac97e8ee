/*
 * Downloads assignment types four times in a row over the same tables and expects the same offer
 * after each reply.
 */
import { beforeEach, expect, test } from 'vitest'
import { resetDevice } from '../../testing/screen'
import { answerInstead } from '../../testing/stubbedReplies'
import { downloadAssignmentType, gradableAssignmentTypes } from './assignmentTypes'

beforeEach(resetDevice)

const type = (id: string, name: string, isGradable: string) => `<assessmentType id="${id}" name="${name}" isGradable="${isGradable}"/>`

test('offers the gradable types in stored order, and keeps them through later downloads', async () => {
  // "0108" is stored as "108", and "true" in lower case does not count as gradable. 200 stays
  // ahead of 108, since the order is that of storing.
  const types = type('200', 'Oral', 'True') + type('0108', 'Essay', 'True') + type('5', 'Practice', 'true')
  // The repeated reply must not duplicate types, and neither the empty nor the failed one may
  // remove them.
  for (const [statusCode, content] of [
    ['S001', types],
    ['S001', types],
    ['S001', ''],
    ['E001', ''],
  ] as const) {
    answerInstead('getassessmenttypes', statusCode, content)
    await downloadAssignmentType()
    expect(await gradableAssignmentTypes()).toEqual([
      { id: '200', name: 'Oral' },
      { id: '108', name: 'Essay' },
    ])
  }
})
