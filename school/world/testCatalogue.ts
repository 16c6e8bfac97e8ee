import type { Test } from './types/testTypes'
import type { World } from './world'

/** Every test whose questions the school hands out. */
export const testsOf = ({ classes, extraTests }: World): Test[] => [
  ...classes.flatMap(({ subjects }) => subjects.flatMap(({ chapters }) => chapters.map(({ test }) => test))),
  ...extraTests,
]
