import { handler } from '../../handler'
import { attributesAndText, children } from '../../soap/readers'
import { status } from '../../soap/replies'
import { anyText, idOrNothing, isoTime } from '../../soap/values'

const log = attributesAndText({ userId: idOrNothing, time: isoTime, version: anyText }, anyText)

/** Goes to the developers of the app; the school itself has no use for it. */
export default handler({ reads: children('ErrorLog', log), isZipRequired: 0 }, () => status('S001', 'Success'))
