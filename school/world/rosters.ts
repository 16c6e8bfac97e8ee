/*
 * Builds the register of every section in `classes`, with its students and groups. Sections that
 * need special data are written out in `particular`; the rest get twelve generated names. Ids are
 * derived from the section's id and a place, so groups can refer to students by place alone.
 */
import { classes } from './classes'
import type { Group, Roster } from './types/studentTypes'

/**
 * There are 19 first names and 13 last names. As these counts share no factor, a pair repeats only
 * after 19 × 13 = 247 places. Place 0 is Aditi Bhat, and place 19 is Aditi Menon.
 */
const FIRST_NAMES =
  'Aditi Bhavya Chirag Deepa Eshan Farah Gautam Harini Imran Jaya Kiran Leela Manav Nisha Omkar Pooja Rehan Sneha Tarun'.split(' ')
const LAST_NAMES = 'Bhat Fernandes Gowda Hegde Joshi Kulkarni Menon Nair Patil Reddy Shaikh Singh Thomas'.split(' ')

/** Different names for up to 247 students; `offset` varies them between sections. */
export const studentNames = (count: number, offset: number) =>
  Array.from({ length: count }, (_, index) => index + offset).map(
    place => `${FIRST_NAMES[place % FIRST_NAMES.length]} ${LAST_NAMES[place % LAST_NAMES.length]}`,
  )

/**
 * A place must lie inside the section's list of names, as `roster` turns it into a student's id
 * without looking the student up.
 */
interface GroupDraft extends Pick<Group, 'name' | 'teacherId'> {
  /** Places in the register, from 0. */
  places: readonly number[]
}

/** Section 17901 has the students 1790101, 1790102 … and the groups 17901801, 17901802 … */
export function roster(sectionId: string, names: readonly string[], groups: readonly GroupDraft[] = []): Roster {
  // Place 0 of 17901 becomes 1790101. The callers add an 8 to the prefix for groups, which gives
  // 17901801. Padding never shortens a number, so place 99 ends in 100.
  const numbered = (prefix: string, place: number) => prefix + String(place + 1).padStart(2, '0')
  return {
    sectionId,
    students: names.map((name, place) => ({ id: numbered(sectionId, place), name })),
    groups: groups.map(({ places, ...group }, index) => ({
      ...group,
      id: numbered(`${sectionId}8`, index),
      studentIds: places.map(place => numbered(sectionId, place)),
    })),
  }
}

/** Class groups of equal size that together hold `count` students. */
export const evenGroups = (names: readonly string[], count: number): GroupDraft[] =>
  names.map((name, index) => ({ name, places: [...Array(count).keys()].filter(place => place % names.length === index) }))

/**
 * Both students called Arjun Rao are intended to be told apart by id, 1790104 and 1790106. The
 * order of names and groups fixes their ids, so add new ones at the end.
 */
const particular = [
  roster(
    '17901',
    ['Ananya Iyer', "Rohan D'Souza", 'प्रिया शर्मा', 'Arjun Rao', 'kabir khan', 'Arjun Rao', 'Zoya Ansari', 'Vikram Shetty'],
    [
      { name: 'Kaveri House', places: [0, 1, 2, 3] },
      { name: 'Tunga House', places: [4, 5, 6] },
      { name: "Olympiad Hopefuls '27", teacherId: '501', places: [0, 4] },
      { name: 'Extra Reading', teacherId: '501', places: [] },
    ],
  ),
  roster('17902', studentNames(60, 0), [
    ...evenGroups(['Kaveri House', 'Tunga House', 'Krishna House'], 60),
    { name: 'Science Club', teacherId: '501', places: [0, 1, 7, 12, 30] },
  ]),
  // Admissions have not begun.
  roster('32901', []),
]

/**
 * The index also counts the sections found in `particular`, so a section inserted in `classes`
 * changes the generated names after it. Starting at 60 skips the names of 17902.
 */
export const rosters: readonly Roster[] = classes
  .flatMap(({ sections }) => sections)
  .map(({ id }, index) => particular.find(({ sectionId }) => sectionId === id) ?? roster(id, studentNames(12, 60 + index * 12)))
