/*
 * Answers reports of application usage with one fixed success and keeps nothing of them. The
 * attributes in `usage` still describe what each entry must look like.
 */
import { handler } from '../../handler'
import { attributes, children } from '../../soap/readers'
import { status } from '../../soap/replies'
import { databaseTime, id } from '../../soap/values'

const usage = attributes({
  userId: id,
  organizationId: id,
  parentId: id,
  moduleId: id,
  startDateTime: databaseTime,
  endDateTime: databaseTime,
})

export default handler({ reads: children('ApplicationUsageTimeHistory', usage), isZipRequired: 0 }, () => status('S001', 'Success'))
