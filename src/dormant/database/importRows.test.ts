import { expect, test } from 'vitest'
import { readXml } from '../../base/wire/xml'
import { importRows } from './importRows'

// The imports' own tests run the statements. The compiler checks this one.
test('a column that the table lacks does not compile, and a package without the element gives no statement', () => {
  const content = readXml('<ResponseData/>').documentElement
  const topics = { element: 'topic', table: 'Topic' } as const
  const misspelt = { TopicID: 'topicId', TopicName: 'topicName' }
  expect([
    // @ts-expect-error
    ...importRows(content, { ...topics, columns: misspelt }),
    // @ts-expect-error
    ...importRows(content, { ...topics, fixed: misspelt }),
    // @ts-expect-error
    ...importRows(content, { ...topics, shared: () => misspelt }),
    // @ts-expect-error The key's column gets no value.
    ...importRows(content, { ...topics, columns: { TopicID: 'topicId' }, key: ['UserID'] }),
    ...importRows(content, { ...topics, columns: { TopicID: 'topicId' }, key: ['TopicID'] }),
  ]).toEqual([])
})
