/*
 * Fills in the assign page and then asks the school itself what was stored, so a test need not
 * rely on the app's success message alone. The steps that choose a section, tick names or set the
 * period wait for the page to be ready, since a choice can make it load again. `findsAtSchool`
 * recognises the schedule by the dates that `setsPeriod` enters by default.
 */
import { expect } from '@playwright/test'
import type { Element } from 'slimdom'
import { askSchool } from '../support/askSchool'
import type { AppSteps } from './appSteps'

/** The assign page, and what the school holds afterwards. */
export function assignSteps({ page, screen, button, reads, standsOn }: AppSteps) {
  const checkBox = (name: string) => screen.getByRole('checkbox', { name, exact: true })
  const fills = (label: string, value: string) => screen.getByLabel(label).fill(value)

  return {
    checkBox,
    fills,
    choosesTab: (name: string) => screen.getByRole('tab', { name }).tap(),

    async choosesSection(label: string) {
      await screen.getByRole('combobox', { name: 'Section' }).selectOption({ label })
      await standsOn('AssignActivity')
    },

    async ticks(...names: string[]) {
      await standsOn('AssignActivity')
      for (const name of names) await checkBox(name).check()
    },

    /** From 9:05 AM to 4:30 PM on one day. */
    async setsPeriod(day = '2090-03-05') {
      await standsOn('AssignActivity')
      // The keys are the labels of the fields, and the values have the form that date and time
      // inputs accept: year-month-day and 24-hour time.
      const period = { 'Start Date': day, 'Start Time': '09:05', 'End Date': day, 'End Time': '16:30' }
      for (const [label, value] of Object.entries(period)) await fills(label, value)
    },

    async assigns(outcome: string) {
      await button('Assign').tap()
      await reads(outcome)
    },

    /** Checks that the school has exactly one schedule with the default period of `setsPeriod`, and returns its id, name and students. */
    async findsAtSchool(kind: 'Test' | 'Assignment', sectionId: string, subjectId: string) {
      const course = `userid="501" classSectionId="${sectionId}" subjectId="${subjectId}"`
      const reports = await askSchool(page, `<${kind}Reports><${kind}Report ${course} Status="all" DaysCount="0"/></${kind}Reports>`)
      // The school writes the default start, 2090-03-05 at 09:05, as "3/5/2090 9:05:00 AM".
      // Schedules with another start are left out, so a test that passes its own day to
      // `setsPeriod` finds nothing here.
      const found = reports
        .getElementsByTagName(`${kind}Report`)
        .filter(report => report.getAttribute('StartDate') === '3/5/2090 9:05:00 AM')
      // Comparing the whole list checks the count as well as the end: no match or two matches
      // fail. After it, `found[0]` is sure to exist.
      expect(found.map(report => report.getAttribute('EndDate'))).toEqual(['3/5/2090 4:30:00 PM'])
      const studentsOf = (report: Element) => report.children.map(student => student.getAttribute('UserFullName'))
      return { id: found[0]?.getAttribute(`${kind}Id`), name: found[0]?.getAttribute(`${kind}Name`), students: found.flatMap(studentsOf) }
    },
  }
}
