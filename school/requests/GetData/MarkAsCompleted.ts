import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'

const reads = child('Asset', attributes({ ScheduleUserID: id, IsMark: exactly('0', '1') }))

// No request reads the mark back, so the school confirms it without keeping it.
export default handler({ reads, isZipRequired: 0 }, ({ ScheduleUserID }) =>
  inline(xml`<MarkAsCompleted><Asset ScheduleUserID="${ScheduleUserID}" Status="MA001"/></MarkAsCompleted>`),
)
