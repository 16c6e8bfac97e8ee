/*
 * Puts the id and name of a listed test into the store, then opens its preview or its assign page.
 * Both redirects write `testId` and `testName` before they open the next page, and also pass the
 * same values on as arguments.
 */
import type { PageName } from '../../base/pages'
import { store } from '../../base/store/store'
import { openAssignPage } from '../assigning/openAssignPage'
import { openTestPreview } from './openTestPreview'

/** A row of the lists of tests, assessments and quizzes. */
export interface ListedTest {
  assetId: string
  name: string
}

export function storeChosenTest({ assetId, name }: ListedTest): void {
  store.set('testId', assetId)
  store.set('testName', name)
}

export function redirectToTestPreview(test: ListedTest, from: PageName): Promise<void> {
  storeChosenTest(test)
  return openTestPreview({ id: test.assetId, name: test.name }, from)
}

export function redirectToTestAssign(test: ListedTest, from: PageName): Promise<void> {
  storeChosenTest(test)
  return openAssignPage({ kind: 'Test', assetId: test.assetId, name: test.name }, from)
}
