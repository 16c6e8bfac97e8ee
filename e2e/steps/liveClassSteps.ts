/*
 * Works the teacher's side of a live class in the app's frame, and reports to the demo school
 * which students are online. The launch notice is looked for on the outer page, because notices
 * are shown outside the frame.
 */
import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'

const PAGE = 'TeachingConectResoursceSharing'

/** The live-class page, eyes on teacher, and the students' devices at the demo school. */
export function liveClassSteps({ page, screen, button, standsOn, reads }: AppSteps) {
  const tab = (name: string) => screen.getByRole('tab', { name, exact: true })

  return {
    tab,
    launches: (name: string) => button(`Launch ${name}`).tap(),
    connectionIs: (label: string) => expect(screen.getByRole('status', { name: 'Connection' })).toHaveText(label),

    async hasStarted() {
      await expect(page.getByText('Class launched to all students').first()).toBeVisible()
      await standsOn(PAGE)
    },

    async studentsOnline(ids: readonly string[]) {
      expect((await page.request.post('/school/classroom', { data: ids })).ok()).toBe(true)
    },

    async opensEyesOnTeacher() {
      await tab('Eyes on Teacher').tap()
      await standsOn('EyesOnTeacher')
    },
    // Without `exact`, "ON" would match any button whose name contains "on" in either case.
    switchesEyes: (position: 'ON' | 'OFF') => screen.getByRole('button', { name: position, exact: true }).tap(),
    cannotReachStudents: () => reads('Couldnt connect to students'),
  }
}
