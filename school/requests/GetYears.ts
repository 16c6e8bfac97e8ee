import { handler } from '../handler'
import { academicYearAt } from '../platformTime'
import { nothing } from '../soap/readers'
import { zip } from '../soap/replies'
import { xml } from '../soap/xml'

/** Returns the years that have reports. */
export default handler({ reads: nothing }, (_, { now }) => {
  const { firstYear, name } = academicYearAt(now)
  return zip(xml`<Years><Year YearId="${firstYear}" YearName="${name}" IsCurrentYear="Y"/></Years>`)
})
