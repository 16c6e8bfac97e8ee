/*
 * Answers with the roster that rosterReply builds, passing true as its last argument.
 */
import { handler } from '../../handler'
import { rosterReply, rosterValues } from '../../schedules/rosterReply'
import { attributes } from '../../soap/readers'

export default handler({ reads: attributes(rosterValues), isZipRequired: 1 }, (asked, school) => rosterReply(school, asked, true))
