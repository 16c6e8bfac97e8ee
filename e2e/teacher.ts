/*
 * Joins the step objects of the areas into one `teacher` and hands it to tests as a fixture. For
 * each test that asks for it, `appSteps` wraps the page, and each area's function receives that
 * same object, so the steps act on one page. Some areas are spread into the top level and others
 * sit under a name such as `hub`; among the spread ones, a later member replaces an earlier one
 * with the same name.
 */
import { testOnDevice } from './fixtures'
import { accountSteps } from './steps/accountSteps'
import { type AppSteps, appSteps } from './steps/appSteps'
import { assignSteps } from './steps/assignSteps'
import { bookSteps } from './steps/bookSteps'
import { classSteps } from './steps/classSteps'
import { evaluationSteps } from './steps/evaluationSteps'
import { hubSteps } from './steps/hubSteps'
import { lessonSteps } from './steps/lessonSteps'
import { liveClassSteps } from './steps/liveClassSteps'
import { marksSteps } from './steps/marksSteps'
import { notificationSteps } from './steps/notificationSteps'
import { playerSteps } from './steps/playerSteps'
import { quizSteps } from './steps/quizSteps'
import { resourceSteps } from './steps/resourceSteps'
import { reviewSteps } from './steps/reviewSteps'
import { schoolSteps } from './steps/schoolSteps'
import { testListSteps } from './steps/testListSteps'
import { timetableSteps } from './steps/timetableSteps'
import { toolSteps } from './steps/toolSteps'

export { expect } from '@playwright/test'
export { switches } from '../school/web/settings'

/** What a teacher does and sees: one line for each area's file in `steps/`. */
const teacherSteps = (app: AppSteps) => ({
  ...app,
  ...accountSteps(app),
  ...classSteps(app),
  hub: hubSteps(app),
  lessons: lessonSteps(app),
  marks: marksSteps(app),
  liveClass: liveClassSteps(app),
  notifications: notificationSteps(app),
  review: reviewSteps(app),
  evaluation: evaluationSteps(app),
  player: playerSteps(app),
  ...schoolSteps(app),
  assign: assignSteps(app),
  books: bookSteps(app),
  quiz: quizSteps(app),
  testLists: testListSteps(app),
  timetable: timetableSteps(app),
  tools: toolSteps(app),
  resources: resourceSteps(app),
})

/**
 * Derived from the factory, so a new area is typed as soon as it is added there.
 */
export type Teacher = ReturnType<typeof teacherSteps>

/**
 * Keeps the device fixtures and options, such as `classOnDevice`, for the specs' `test.use`.
 */
export const test = testOnDevice.extend<{ teacher: Teacher }>({
  teacher: ({ page }, use) => use(teacherSteps(appSteps(page))),
})
