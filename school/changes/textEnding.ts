import type { Change } from '../changes'
import { textEnding } from '../soap/textEnding'

/** Editors end every text for people, such as names, questions and remarks, with this `ending`. */
const change: Change = (school, { ending }) => {
  textEnding(school).text = String(ending ?? '')
}

export default change
