/*
 * Lists the schedules of assessments and quizzes, which the demo world appends to its other
 * schedule seeds. Each entry finds its test by id, turns it into an item, and joins it with a
 * timing preset whose fields it may override.
 */
import { assessmentsFor } from './assessments'
import { classes } from './classes'
import { assessmentItem, quizItem } from './items'
import { quizzes } from './quizzes'
import { AHEAD, OVER_MARKED, OVER_UNMARKED, RUNNING, required, seed } from './scheduleSeeds'
import type { ScheduleSeed } from './types/scheduleTypes'

/**
 * The demo world makes its own list by a separate call. The two agree because the ids depend only
 * on class, plan, year and position.
 */
const assessments = assessmentsFor(classes)

// These schedules have no plan: they are in no subject's reports.
const assessment = (id: string) => ({ item: assessmentItem(required(assessments.find(each => each.id === id))), planId: '' })
const quiz = (id: string) => ({ item: quizItem(required(quizzes.find(each => each.id === id))), planId: '' })

const ONE_HOUR = 1 / 24
/**
 * The later fields win over OVER_MARKED. It goes with 178011, where the 1 after 80 means one year
 * ago.
 */
const LAST_YEAR = { ...OVER_MARKED, startsInDays: -365, publishedAfterDays: 7 }

/** This year's placement test is published for VII-A, running in IX-A, and not scheduled for VII-B and IX-B. */
export const assessmentSeeds: readonly ScheduleSeed[] = [
  seed('8501', assessment('178001'), { ...OVER_MARKED, publishedAfterDays: 7 }),
  seed('8502', assessment('198001'), { ...RUNNING, sectionId: '19901' }),
  seed('8503', assessment('178011'), LAST_YEAR),
  seed('8504', assessment('178011'), { ...LAST_YEAR, sectionId: '17902' }),

  seed('8511', assessment('1701801'), OVER_UNMARKED),
  seed('8512', assessment('1701801'), { ...AHEAD, sectionId: '17902' }),
  seed('8513', assessment('1701803'), OVER_UNMARKED),
  seed('8514', assessment('1702801'), OVER_MARKED),
  seed('8515', assessment('1902801'), { ...OVER_UNMARKED, sectionId: '19901', teacherId: '502' }),
  seed('8516', assessment('1702801'), { ...OVER_UNMARKED, sectionId: '17902' }),

  seed('8521', quiz('6601'), { ...OVER_MARKED, lastsDays: ONE_HOUR }),
  seed('8522', quiz('6601'), { ...OVER_MARKED, lastsDays: ONE_HOUR, sectionId: '17902' }),
  seed('8523', quiz('6604'), { ...AHEAD, lastsDays: ONE_HOUR }),
]
