/*
 * Lists the academic years that follow from the school's current time. Each year's id, turned into
 * text, serves as its name too.
 */
import { academicYears } from '../../assessments/assessmentFacts'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { exactly } from '../../soap/values'

const reads = child('GetAcademicYears', attributes({ startDate: exactly(''), endDate: exactly('') }))

export default handler({ reads, isZipRequired: 0 }, (_, { now }) =>
  json({ Years: academicYears(now).map(({ id }) => ({ id, name: String(id) })) }),
)
