/*
 * Answers a batch of error reports, each a text with its user, time and version, with one fixed
 * status whatever they say.
 */
import { handler } from '../../handler'
import { attributesAndText, children } from '../../soap/readers'
import { status } from '../../soap/replies'
import { anyText, idOrNothing, isoTime } from '../../soap/values'

const log = attributesAndText({ userId: idOrNothing, time: isoTime, version: anyText }, anyText)

/** Error reports are accepted and discarded. */
export default handler({ reads: children('ErrorLog', log), isZipRequired: 0 }, () => status('S001', 'Success'))
