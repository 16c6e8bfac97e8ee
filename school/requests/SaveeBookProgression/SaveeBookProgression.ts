/*
 * Stores a batch of reading progress records in the map that readingProgress gives for the school.
 */
import { handler } from '../../handler'
import { bookRecord, readingProgress, recordName } from '../../readingProgress'
import { attributes, children } from '../../soap/readers'
import { status } from '../../soap/replies'
import { anyText, type Value } from '../../soap/values'
import { teacherOf } from '../../world/find'

/**
 * Padding must bring the length to a multiple of four: "QUI=" is accepted, "QUI" is not.
 */
const base64: Value = { expected: 'Base64', accepts: text => text.length % 4 === 0 && /^[\w+/]*={0,2}$/.test(text) }

const entry = attributes({ ...bookRecord, ElementName: anyText, ElementValue: base64 })

export default handler({ reads: children('EBookProgression', entry), isZipRequired: 0 }, (entries, school) => {
  // Looks up all users before the first write, so a lookup that throws leaves nothing saved.
  for (const { UserID } of entries) teacherOf(school.world, UserID)
  for (const saved of entries) readingProgress(school).set(`${recordName(saved)}/${saved.ElementName}`, saved)
  return status('S001', 'Success')
})
