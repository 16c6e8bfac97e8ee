/*
 * Turns the academic years known at the current time into Year elements, flagged Y or N for the
 * current one, and zips them as the reply.
 */
import { handler } from '../handler'
import { reportYears } from '../results/yearResults'
import { nothing } from '../soap/readers'
import { zip } from '../soap/replies'
import { xml } from '../soap/xml'

/** Returns the years that have reports. */
export default handler({ reads: nothing }, (_, { now }) => {
  const years = reportYears(now).map(
    ({ id, name, isCurrent }) => xml`<Year YearId="${id}" YearName="${name}" IsCurrentYear="${isCurrent ? 'Y' : 'N'}"/>`,
  )
  return zip(xml`<Years>${years}</Years>`)
})
