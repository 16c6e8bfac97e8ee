/*
 * Reads a GetUsersForAssign element and answers with the roster from rosterReply, passing false as
 * its last argument.
 */
import { handler } from '../../handler'
import { rosterReply, rosterValues } from '../../schedules/rosterReply'
import { attributes, child } from '../../soap/readers'

const reads = child('GetUsersForAssign', attributes(rosterValues))

export default handler({ reads, isZipRequired: [1, undefined] }, (asked, school) => rosterReply(school, asked, false))
