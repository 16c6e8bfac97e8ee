/*
 * Three tests enter marks in different ways: a score with remarks, levels of rubrics, and an
 * assessment by question, by student and by answer sheet. Each one leaves the page and opens the
 * work again, so that what it reads was kept and is not just still on the screen. Alerts, a lost
 * connection and unsaved input on Exit come in between.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

test('an observation is marked by score, across an alert while she types and a lost connection', async ({ teacher, page, context }) => {
  const { hub, screen, button } = teacher
  await hub.lists('Mathematics')
  await hub.opens('Measuring with a protractor', 'OfflineActivityEvaluation')
  await button('Zoya Ansari').tap()
  await screen.getByLabel('Score', { exact: true }).tap()
  // The comma brings up the alert. Tab and Enter then close it from the keyboard, and '.5' is
  // typed without tapping the field again. So the field must keep its 7 and get the focus back,
  // which makes 7.5, listed below as 7.50/10.00.
  await page.keyboard.type('7,')
  await teacher.reads('Enter characters between 0-9')
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await page.keyboard.type('.5')
  // The apostrophe has to survive saving and loading, which the last line of the test checks.
  await screen.getByLabel('Remarks').fill("Steady hands. That's it!")
  await context.setOffline(true)
  await button('Save').tap()
  await teacher.reads('No network connection please try again later')
  await context.setOffline(false)
  // The save failed, so the input is still unsaved and Exit has to ask. This time the network is
  // back, and the Save of the dialog goes through.
  await button('Exit').tap()
  await screen.getByRole('dialog').getByRole('button', { name: 'Save' }).tap()
  await teacher.standsOn('AssignedDataDetails')

  await screen.getByRole('button', { name: 'Go', exact: true }).tap()
  await teacher.standsOn('AssignedDataDetails')
  await hub.opens('Measuring with a protractor', 'OfflineActivityEvaluation')
  await button('Zoya Ansari Score 7.50/10.00').tap()
  await expect(screen.getByLabel('Remarks')).toHaveValue("Steady hands. That's it!")
})

test('an observation is marked by rubrics', async ({ teacher }) => {
  const { hub, screen, button } = teacher
  // The same name of a level can occur in several rubrics, so the radio is looked up within its
  // own group.
  const level = (rubric: string, name: string) => screen.getByRole('radiogroup', { name: rubric }).getByRole('radio', { name })
  await hub.lists('Science')
  await hub.opens('Working safely in the laboratory', 'OfflineActivityEvaluation')
  await expect(button('Ananya Iyer')).toContainText('16.00/20.00')
  await level('Protective clothing', 'Level 1').tap()
  await button('Save').tap()
  await teacher.reads('Rubrics/Remarks saved successfully')
  await button('Exit').tap()
  await teacher.standsOn('AssignedDataDetails')

  await hub.opens('Working safely in the laboratory', 'OfflineActivityEvaluation')
  // Choosing the level has raised the total by one, from 16.00 to 17.00.
  await expect(button('Ananya Iyer')).toContainText('17.00/20.00')
  await expect(level('Protective clothing', 'Level 1')).toBeChecked()
})

test('an assessment gets marks by question and by student, and an answer sheet that opens again', async ({ teacher, page, context }) => {
  const { testLists, screen, button } = teacher
  // `hasText` finds a part of the text and ignores upper and lower case.
  const row = (name: string) => screen.getByRole('listitem').filter({ hasText: name })
  await testLists.opensFromMenu('Assessments', 'AssessmentsTests')
  await testLists.chooses('Assessment', 'Formative Assessments')
  await testLists.taps('Evaluate', 'Mathematics: Unit Test 1')
  await teacher.standsOn('EvaluateStudents')
  await row('kabir khan').getByRole('button', { name: 'Evaluate' }).tap()
  await screen.getByLabel('Marks obtained').fill('1')
  await button('Exit').tap()
  await screen.getByRole('dialog').getByRole('button', { name: 'Save' }).tap()
  await teacher.standsOn('EvaluateStudents')

  await screen.getByRole('tab', { name: 'Studentwise' }).tap()
  // The mark given by question appears here as well, but cannot be typed over in this list.
  await expect(row('kabir khan').getByRole('textbox', { disabled: true })).toHaveValue('1')
  await row('Zoya Ansari').getByRole('textbox').fill('4.5')
  await button('Save').tap()
  await teacher.reads('Studentwise marks updated successfully')
  await teacher.confirms()
  await button('Exit').tap()

  await testLists.taps('Upload', 'Mathematics: Unit Test 1')
  await expect(row('Zoya Ansari')).toContainText('4.5 /')
  // The event comes during the tap, so the wait starts before it and is awaited only when the file
  // is handed over.
  const chooser = page.waitForEvent('filechooser')
  await button('Upload an answer sheet for Zoya Ansari').tap()
  // The path counts from the working directory, so the tests have to be started at the root of the
  // project.
  const picture = readFileSync('src/testing/files/picture.png')
  // The space and the '#' are there on purpose: in an address a bare '#' starts the fragment, so
  // the sheet opens again only if its name is encoded.
  await (await chooser).setFiles({ name: 'Zoya #1.png', mimeType: 'image/png', buffer: picture })
  await button('Upload and Submit').tap()
  await teacher.confirms()
  await teacher.reads('File uploaded and submitted successfully.')

  for (const [name, start] of [
    ['Zoya Ansari', 'PNG'],
    ['Ananya Iyer', 'PDF'],
  ]) {
    // Listens on the context, because the sheet may open in a page of its own. Only a navigation
    // counts, not a picture or a script from the same folder.
    const opened = context.waitForEvent('request', request => request.isNavigationRequest() && request.url().includes('ZQ_RootRepository'))
    await button(`Open the answer sheet of ${name}`).tap()
    const file = await page.request.get((await opened).url())
    // The first byte is skipped. A PNG file starts with a byte that is no letter and then 'PNG', a
    // PDF file with '%PDF', so bytes 1 to 3 name the format.
    expect((await file.body()).toString('latin1', 1, 4)).toBe(start)
    // An opened sheet may lie in front, and the next tap needs the page of the app.
    await page.bringToFront()
  }
})
