import type { Change } from '../changes'
import { sharedPlans } from '../content/sharedPlans'

/** A colleague shares the school's plan `lessonId` as it is, under its own id; with `ends`, no longer. */
const sharing: Change = (school, { lessonId, ends }) => {
  if (ends) sharedPlans(school).delete(String(lessonId))
  else sharedPlans(school).add(String(lessonId))
}

export default sharing
