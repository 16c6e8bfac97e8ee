/*
 * Tests how records are kept per visitor. Each test opens a school with a fresh memory and visits
 * it under different cookies.
 */
import { expect, test } from 'vitest'
import { emptyMemory } from './memory'
import { visitorRecord } from './records'
import { schoolFor } from './visit'
import { worldNamed } from './world/worlds'

function openSchool() {
  // A line in the log fails the test, because these visits should cause none.
  const shared = { world: worldNamed('demo'), memory: emptyMemory(), log: expect.unreachable }
  return (visitor: string) => schoolFor(new Request('https://demo.school', { headers: { Cookie: `school-visitor=${visitor}` } }), shared)
}

/**
 * Every call declares the record anew under the same name, as reloaded code would.
 */
const declare = () => visitorRecord('codes', ({ organisation }) => [organisation.code])

test('a record is seeded once for each visitor, and survives a reload of the code that declares it', () => {
  const visit = openSchool()

  declare()(visit('one')).push('added')

  expect(declare()(visit('one'))).toEqual(['DEMO', 'added'])
  expect(declare()(visit('other'))).toEqual(['DEMO'])
})

test('only the visitors who have been away longest are forgotten', () => {
  const visit = openSchool()
  const codes = declare()
  for (const visitor of ['regular', 'former']) codes(visit(visitor)).push('added')

  // The regular visitor returns after each guest and so stays recent, while the former one falls
  // behind all of them. Its record is then seeded afresh, without the added code.
  for (let guest = 0; guest < 1000; guest++) {
    visit(`guest-${guest}`)
    visit('regular')
  }

  expect(codes(visit('regular'))).toEqual(['DEMO', 'added'])
  expect(codes(visit('former'))).toEqual(['DEMO'])
})
