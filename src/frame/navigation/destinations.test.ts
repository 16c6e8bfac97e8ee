/*
 * Drives `goTo` through a table of ways, each with a destination and, where needed, a start page,
 * a theme and a network state. Every row starts from the same two stored keys, and is then checked
 * for the page opened, the toast shown and the keys it names. Leaving out `opens` or `says` is a
 * claim too: no page may open, or no toast may show.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ShownFailure } from '../../base/failure'
import type { PageAddress } from '../../base/pages'
import { type StoredKey, store } from '../../base/store/store'
import { services } from '../../device/services'
import { toasts } from '../../testing/device'
import { setSettings } from '../../testing/screen'
import { setCurrentAddress } from './currentPage'
import { type DestinationName, goTo } from './destinations'

beforeEach(() => {
  vi.restoreAllMocks()
  document.body.replaceChildren()
})

interface Way {
  to: DestinationName
  from?: string
  isClassic?: true
  isOffline?: true
  opens?: string
  says?: string
  keeps?: Partial<Record<StoredKey, string>>
}

const OFFLINE = 'No network connection please try again later'

test.each<Way>([
  { to: 'home', opens: 'DashboardNew' },
  { to: 'home', from: 'DashboardNew' },
  { to: 'home', isClassic: true, from: 'DashboardNew', opens: 'Dashboard' },
  { to: 'home', isClassic: true, from: 'Dashboard', opens: 'DashboardNew' },
  { to: 'learningTools', isOffline: true, opens: 'LearningTools' },
  {
    to: 'assessments',
    opens: 'AssessmentsTests',
    keeps: { selectedClassId: '', selectedAcademicYearId: '', selectedAssessmentText: 'Placement test', selectedSubjectId: '0' },
  },
  { to: 'assessments', from: 'AssessmentsTests', keeps: { selectedSubjectId: 'chosen' } },
  { to: 'notifications', from: 'notification', isOffline: true, says: OFFLINE },
  { to: 'reports', from: 'Tests', opens: 'intermediate_page', keeps: { currentPage: 'Tests', FromPage: 'reportPage' } },
  { to: 'reports', from: 'Tests', isOffline: true, says: OFFLINE, keeps: { currentPage: 'Tests' } },
  { to: 'settings', from: 'LessonPlans?chapter=5', opens: 'Version', keeps: { currentPage: 'LessonPlans?chapter=5' } },
  { to: 'settings', from: 'Version', keeps: { currentPage: 'Contact' } },
  { to: 'profile', from: 'Tests', opens: 'Profile', keeps: { profilePreviousPage: 'Tests' } },
])(
  'to $to, from $from, classic $isClassic, offline $isOffline',
  async ({ to, from = 'Tests', isClassic, isOffline, opens, says, keeps = {} }) => {
    setSettings({ isZORVThemeRequired: !isClassic })
    // No row starts on `Contact`, so finding it afterwards proves that `goTo` did not write the
    // key, as for `settings` from `Version`.
    store.set('currentPage', 'Contact')
    store.set('selectedSubjectId', 'chosen')
    setCurrentAddress(from as PageAddress)
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(!isOffline)
    const open = vi.spyOn(services.App, 'open').mockResolvedValue()
    // A rejection is accepted only as a `ShownFailure`; with another error the expectation itself
    // throws and the row fails.
    await goTo(to).catch(failure => expect(failure).toBeInstanceOf(ShownFailure))
    // The three brackets are the list of calls, the arguments of one call, and the array that
    // `open` takes as its argument.
    expect(open.mock.calls).toEqual(opens ? [[[opens]]] : [])
    expect(toasts()).toEqual(says ? [says] : [])
    for (const [key, value] of Object.entries(keeps)) expect(store.get(key as StoredKey)).toBe(value)
  },
)
