/*
 * Sends a fixed list of module names, each with a number that comes from its place in the list.
 */
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { exactly } from '../../soap/values'
import { xml } from '../../soap/xml'

/** The modules whose usage is tracked, including some that the app does not know. */
const modules = [
  'Mobile-Teacher Dashboard',
  'Mobile-Teacher Learning Resources',
  'Mobile-Teacher Lesson Plan',
  'Mobile-Teacher Test',
  'Mobile-Teacher Manage Schedule',
  'Mobile-Teacher Profile',
  'Mobile-Teacher Reports',
  'Mobile-Teacher Notifications',
  'Mobile-Teacher MyBooksData',
  'Web-Teacher Gradebook',
]

const reads = child('getModuleCode', attributes({ role: exactly('Teacher') }))

/**
 * The first name gets 41 and the tenth 50. A name inserted further up would shift the numbers of
 * all that follow, so the order of the list matters.
 */
export default handler({ reads, isZipRequired: 0 }, () =>
  inline(xml`${modules.map((name, index) => xml`<Modules code="${name}" parentId="40">${index + 41}</Modules>`)}`),
)
