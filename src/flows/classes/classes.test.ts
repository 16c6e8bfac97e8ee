/*
 * Fills the device tables with small sets of classes and checks what the class section and subject
 * dropdowns offer and select. `fill` turns short section descriptions into matching rows of
 * `ClassSection`, `Subject` and `LicenseTracking`, because the class section queries combine all
 * three. Each test begins on an emptied device with one signed-in teacher, and sets the stored
 * selections itself where it needs them.
 */
import { beforeEach, expect, test } from 'vitest'
import { store } from '../../base/store/store'
import { emptyDevice, fillTables } from '../../testing/device'
import { populateClassSecDrp, populateClassSecDrpForAssign, populateSubjectDrp } from './classes'

const UserID = '501'

beforeEach(async () => {
  await emptyDevice()
  store.set('UserID', UserID)
})

interface Section {
  name: string
  /** For each subject of its class, whether its content is on the device. */
  subjects?: readonly (0 | 1)[]
  /** Whether the content of an earlier year's plan is on the device. */
  hasFormerPlan?: true
  /**
   * Applies to the section and its current plans alike, 1 if left out. With 0 the section is not
   * listed, and its plans do not count as pending.
   */
  isUserTaged?: 0 | 1
  owner?: string
}

/** Builds class sections that use their name as their id and their class. */
const fill = (sections: readonly Section[]) =>
  fillTables({
    ClassSection: sections.map(({ name, isUserTaged = 1, owner = UserID }) => ({
      UserID: owner,
      ClassSectionID: name,
      ClassSectionName: name,
      ClassId: name,
      isUserTaged,
    })),
    ...plansOf(sections),
  })

/**
 * Makes one plan for each entry of `subjects`, so `[0, 1]` for 9-A gives the plans "9-A 0", not
 * downloaded, and "9-A 1", downloaded. An empty list gives no `Subject` row, and the section then
 * drops out of the dropdowns.
 */
function plansOf(sections: readonly Section[]) {
  const plans = sections.flatMap(({ name, subjects = [1], isUserTaged = 1, owner = UserID }) =>
    subjects.map((Downloaded, index) => ({ UserID: owner, ClassId: name, plan: `${name} ${index}`, Downloaded, isUserTaged })),
  )
  // A former plan gets a `LicenseTracking` row but no `Subject` row. It is downloaded but has
  // `isUserTaged` 0, so it must not make its class count as one with content.
  return {
    Subject: plans.map(({ plan, ClassId, UserID }) => ({ UserID, ClassId, ClassSectionID: ClassId, subjectid: plan, planclasid: plan })),
    LicenseTracking: [
      ...plans.map(({ plan, ...row }) => ({ ...row, SubjectID: plan })),
      ...sections
        .filter(({ hasFormerPlan }) => hasFormerPlan)
        .map(({ name }) => ({ UserID, ClassId: name, SubjectID: 'former', Downloaded: 1, isUserTaged: 0 })),
    ],
  }
}

// Each row holds the end of the test's name, the sections, the names offered and whether set-up is
// pending. Names sort as text, which puts 10-A before 9-A. In the second case one missing plan
// makes set-up pending, but 9-A stays because its other plan is there.
test.each<[string, Section[], string[], boolean]>([
  ['all classes once everything is there', [{ name: '9-A' }, { name: '10-A' }], ['10-A', '9-A'], false],
  [
    'only classes with content while one waits',
    [
      { name: '9-A', subjects: [0, 1] },
      { name: '10-A', subjects: [0] },
    ],
    ['9-A'],
    true,
  ],
  ['none when all classes wait', [{ name: '9-A', subjects: [0] }], [], true],
  ['no class of which only last year is there', [{ name: '9-A', subjects: [0], hasFormerPlan: true }, { name: '10-A' }], ['10-A'], true],
  ['no class without subjects', [{ name: '9-A', subjects: [] }, { name: '10-A' }], ['10-A'], false],
  ['no class of earlier days', [{ name: '9-A', isUserTaged: 0, subjects: [0] }, { name: '10-A' }], ['10-A'], false],
  ['nothing of another teacher', [{ name: '9-A', owner: '502', subjects: [0] }, { name: '10-A' }], ['10-A'], false],
  ['nothing when there is nothing', [], [], false],
])('the dashboard offers %s', async (_, sections, offered, isSetUpPending) => {
  await fill(sections)
  const choice = await populateClassSecDrp()
  expect(choice.items.map(({ name }) => name)).toEqual(offered)
  expect(choice.isSetUpPending).toBe(isSetUpPending)
})

test('what was chosen last stays selected as long as it is offered', async () => {
  await fill([{ name: 'VI-A' }, { name: 'VII-A' }, { name: 'VIII-A', subjects: [0] }])
  const selected = async () => (await populateClassSecDrp()).selected?.name
  expect(await selected()).toBe('VI-A')
  store.set('ClassSectionId', 'VII-A')
  expect(await selected()).toBe('VII-A')
  // VIII-A waits for its content and is not offered, so the selection falls back to the first
  // item.
  store.set('ClassSectionId', 'VIII-A')
  expect(await selected()).toBe('VI-A')
})

// Unlike the dashboard's loader, this one ignores downloads, reads its own key and has no fallback
// to the first item.
test('work can be managed for classes that wait for their content, and for none in particular', async () => {
  await fill([{ name: 'VII-A' }, { name: 'VIII-A', subjects: [0] }])
  expect(await populateClassSecDrpForAssign()).toMatchObject({ items: [{ id: 'VII-A' }, { id: 'VIII-A' }], selected: undefined })
  store.set('ClassSectionIdDropDown', 'VIII-A')
  expect((await populateClassSecDrpForAssign()).selected?.id).toBe('VIII-A')
})

test('lists the subjects of the chosen class section in the order of the school', async () => {
  const subject = (subjectid: string, subjectname: string, orderId: number, isUserTaged = 1) => ({
    UserID,
    ClassSectionID: 'VII-A',
    subjectid,
    subjectname,
    planclasid: `plan ${subjectid}`,
    orderId,
    isUserTaged,
  })
  // The rows are not in `orderId` order, so the result shows the sorting. "Given up" and "Physics"
  // have `orderId` 0 and would come first if the conditions on `isUserTaged` and on the section
  // did not exclude them.
  await fillTables({
    Subject: [
      subject('1', 'हिन्दी', 2),
      subject('2', 'Children&#39;s Literature', 1),
      subject('3', 'Given up', 0, 0),
      { ...subject('4', 'Physics', 0), ClassSectionID: 'XI-A' },
    ],
  })
  store.set('ClassSectionIdDropDown', 'VII-A')
  // Subject 4 belongs to XI-A, so nothing is selected although a choice is stored.
  store.set('subjectIdDropDown', '4')
  expect(await populateSubjectDrp()).toEqual({
    items: [
      { id: '2', name: "Children's Literature", planId: 'plan 2' },
      { id: '1', name: 'हिन्दी', planId: 'plan 1' },
    ],
    selected: undefined,
  })
  store.set('subjectIdDropDown', '1')
  expect((await populateSubjectDrp()).selected?.name).toBe('हिन्दी')
})

test('an apostrophe in the name of a class is an apostrophe', async () => {
  // Written by hand because `fill` uses one name for everything and sets no `ClassName`. `plansOf`
  // adds the `Subject` row for class 1, without which the section would not be listed.
  await fillTables({
    ClassSection: [{ UserID, ClassId: '1', ClassSectionName: 'Tots&#39; Own-A', ClassName: 'Tots&#39; Own', isUserTaged: 1 }],
    ...plansOf([{ name: '1' }]),
  })
  for (const { items } of [await populateClassSecDrp(), await populateClassSecDrpForAssign()]) {
    expect(items).toMatchObject([{ name: "Tots' Own-A", className: "Tots' Own" }])
  }
})
