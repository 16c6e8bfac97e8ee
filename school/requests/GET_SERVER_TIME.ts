import { handler } from '../handler'
import { nothing } from '../soap/readers'
import { plain } from '../soap/replies'

// The app reads the time from the reply's Date header.
export default handler({ reads: nothing }, (_, { now }) => plain(String(now)))
