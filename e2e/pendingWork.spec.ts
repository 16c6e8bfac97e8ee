/*
 * Walks from the list of assigned work into a test, a practice test and a resource, and checks
 * what each shows about its students. The steps form one chain: each return has to land on the
 * page from which the next step starts, and the chosen tab has to survive the last one.
 */
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

test('a teacher goes from "Manage Assignment" to the students of a test, a practice test and a resource', async ({ teacher }) => {
  const { hub, screen } = teacher
  const goesBackTo = async (pageName: string) => {
    await teacher.button('Back').tap()
    await teacher.standsOn(pageName)
  }

  await hub.lists('Mathematics')
  await hub.opens('Test: Fractions and Decimals', 'ManageTestScheduleUser')
  await expect(hub.student("Rohan D'Souza").getByRole('button', { name: 'Evaluate' })).toBeEnabled()
  await expect(hub.student('Vikram Shetty').getByRole('button', { name: 'Evaluate' })).toBeDisabled()
  await expect(hub.student('Arjun Rao').getByRole('img', { name: 'Late submission' })).toHaveCount(1)
  await goesBackTo('AssignedDataDetails')

  await hub.opens('Practice: Integers and Fractions', 'ManageTestScheduleUser')
  await teacher.button('Attempts: Ananya Iyer').tap()
  await teacher.standsOn('PractiseTestAttemptsDetailPage')
  // The order is by number; sorted as text, 10 would come before 2.
  await expect(screen.getByRole('rowheader')).toHaveText(['1', '2', '10'])
  await goesBackTo('ManageTestScheduleUser')
  await goesBackTo('AssignedDataDetails')

  await screen.getByRole('tab', { name: 'Learning Resources' }).tap()
  await hub.opens('Below zero in the mountains', 'ManageLearningResourceScheduleUser')
  // Names match by part and without regard to case, so without exact, Read would also find Unread.
  await expect(hub.student('Ananya Iyer').getByRole('img', { name: 'Read', exact: true })).toBeVisible()
  await expect(hub.student('Vikram Shetty').getByRole('img', { name: 'Unread' })).toBeVisible()
  await goesBackTo('AssignedDataDetails')
  await expect(screen.getByRole('tab', { selected: true })).toHaveText('Learning Resources')
})
