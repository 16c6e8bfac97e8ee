/*
 * Replies with the stored progress records whose recordName equals that of the requested book. One
 * book can give several, since they are stored per element name.
 */
import { handler } from '../../handler'
import { bookRecord, readingProgress, recordName } from '../../readingProgress'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { teacherOf } from '../../world/find'

export default handler({ reads: child('EBookProgression', attributes(bookRecord)), isZipRequired: 0 }, (book, school) => {
  teacherOf(school.world, book.UserID)
  return json({ eBookProgression: [...readingProgress(school).values()].filter(entry => recordName(entry) === recordName(book)) })
})
