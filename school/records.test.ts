import { expect, test } from 'vitest'
import { emptyMemory } from './memory'
import { visitorRecord } from './records'
import { schoolFor } from './visit'
import { worldNamed } from './world/worlds'

test('a record is seeded once for each visitor, and survives a reload of the code that declares it', () => {
  const shared = { world: worldNamed('demo'), memory: emptyMemory(), log: expect.unreachable }
  const visit = (visitor: string) =>
    schoolFor(new Request('https://demo.school', { headers: { Cookie: `school-visitor=${visitor}` } }), shared)
  const declare = () => visitorRecord('codes', ({ organisation }) => [organisation.code])

  declare()(visit('one')).push('added')

  expect(declare()(visit('one'))).toEqual(['DEMO', 'added'])
  expect(declare()(visit('other'))).toEqual(['DEMO'])
})
