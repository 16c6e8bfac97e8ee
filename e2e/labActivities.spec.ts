import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII', settings: { isLabactivityRequired: true } })

const SCIENCE = { ClassSectionId: 17901, subjectId: 1702100 }

test('a lab activity and an assignment are previewed', async ({ teacher }) => {
  const { screen } = teacher
  await teacher.opensPage('PreviewLabActivity', { keys: { ...SCIENCE, topicid: 170201, AssetId: 170270001, AssetName: 'Starch' } })
  await expect(screen.getByRole('tab')).toHaveText(['Introduction', 'Materials', 'Procedure', 'Observations', 'Conclusion', 'Explore'])
  await expect(screen.locator('.pack-body img')).not.toHaveJSProperty('naturalWidth', 0)
  await screen.getByRole('tab', { name: 'Procedure' }).tap()
  await teacher.button('Next').tap()
  await teacher.button('Next').tap()
  await expect(screen.getByRole('heading', { name: 'Add iodine' })).toBeVisible()
  await expect(teacher.button('Next')).toBeHidden()
  await teacher.button('Good to know').tap()
  await expect(screen.getByRole('dialog')).toContainText('never over a flame')

  await teacher.opensPage('PreviewAssignment', { keys: { AssetNodeId: 0, AssetRefId: 170170001 } })
  await expect(screen.getByText('Task Name : A week of temperatures')).toBeVisible()
  await teacher.button('Back').tap()
  await teacher.standsOn('Activities')
})

test('a hostile copy runs nothing, and its marks are saved without a network', async ({ teacher, page, context }) => {
  const { hub, screen } = teacher
  await hub.lists('Science')
  await teacher.opensPage('ManageLabActScheduleUser', {
    keys: { ...SCIENCE, LabActivityId: 8403, ScType: 'LabActivity', testAction: 'evaluate' },
  })
  await teacher.button('Evaluate: Zoya Ansari').tap()
  await teacher.standsOn('ReviewLabActivity')
  await expect(screen.locator('#pack-editMarks')).toHaveValue('20')
  await expect(screen.getByText('My notes')).not.toHaveAttribute('href')
  await teacher.button('My secret').tap()
  await teacher.reads('The file you want to open does not exists')

  await context.setOffline(true)
  await screen.getByLabel('Enter Marks').fill('7.5')
  await teacher.button('Save').tap()
  await teacher.reads('to be sent later')
  expect(await page.evaluate(() => localStorage.getItem('hacked'))).toBeNull()
})
