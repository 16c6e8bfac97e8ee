import { handler } from '../handler'
import { nothing } from '../soap/readers'
import { zip } from '../soap/replies'
import { xml } from '../soap/xml'

/** The years of which there are reports. This school has only begun with them. */
export default handler({ reads: nothing }, (_, { world }) => {
  const { start, end } = world.organisation.academicYear
  const year = new Date(start).getFullYear()
  return zip(xml`<Years><Year YearId="${year}" YearName="${year}-${new Date(end).getFullYear()}" IsCurrentYear="Y"/></Years>`)
})
