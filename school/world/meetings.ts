/*
 * Lists a fixed set of online meetings that between them cover past, running and coming ones. Two
 * sets of shared fields are spread into most entries, which then override what differs. Start
 * times are given relative to the present, so the list does not go out of date. Some notifications
 * quote these meetings by title and time, so a change here may need one there.
 */
import type { Meeting } from './types/meetingTypes'

/**
 * This id is also the one under which `notifications` files most of its messages, so the two have
 * to change together.
 */
const teacher = { id: '501', name: "Meera D'Costa" }
const colleague = { id: '502', name: 'आरव जोशी' }

/**
 * Spread at the head of an entry, so that later fields win: meeting 6003 lasts 60 minutes and not
 * 40, and 6004 swaps the subject and the section but keeps class VII.
 */
const mathematics = { creator: teacher, className: 'VII', sectionName: 'A', subjectName: 'Mathematics', minutes: 40 }
const hindi = { creator: colleague, className: 'II', sectionName: 'A', subjectName: 'Hindi', minutes: 30 }

/**
 * `starts` is either 'now' or a day counted from today with an hour, so { day: -1, hour: 10 } is
 * yesterday at ten. `isHeld` is set on its own and does not follow from the time: 6002 lies in the
 * past without it, while 6004 is running and has it. An `outcome` can pack several statements into
 * one string, parted by ~ or, in 6005, by a line break; that one also holds an HTML entity. Plans
 * and students may be empty, and 6007 has neither.
 */
export const meetings: readonly Meeting[] = [
  {
    ...mathematics,
    id: '6001',
    title: 'Integers on the number line',
    description: 'Adding and subtracting below zero.',
    type: 1,
    starts: { day: -1, hour: 10 },
    isHeld: true,
    plans: [{ name: 'Integers', outcome: 'Places integers on a number line' }],
    students: ['Ananya Iyer', 'Arjun Rao'],
  },
  {
    ...mathematics,
    id: '6002',
    title: 'Catching up on angles',
    description: 'For those who missed the lesson.',
    type: 3,
    starts: { day: -1, hour: 15 },
    plans: [],
    students: ['Vikram Shetty'],
  },
  {
    ...mathematics,
    id: '6003',
    title: 'Fractions, doubts and questions',
    description: "Bring the sums that you couldn't finish.",
    type: 1,
    starts: 'now',
    minutes: 60,
    plans: [
      {
        name: 'Multiplying fractions',
        outcome: 'Multiplies two fractions~Explains \\(\\frac{1}{2}\\) of a half with a drawing~Simplifies the result',
      },
      { name: 'Decimals', outcome: 'Writes a fraction as a decimal' },
    ],
    students: ['Ananya Iyer', 'Arjun Rao', "Rohan D'Souza", 'Vikram Shetty'],
  },
  {
    ...mathematics,
    id: '6004',
    title: 'How leaves make food',
    description: 'We look at the results of the starch test.',
    subjectName: 'Science',
    sectionName: 'B',
    type: 2,
    starts: 'now',
    isHeld: true,
    plans: [{ name: 'Photosynthesis', outcome: 'Names what a leaf needs~Says where the starch comes from' }],
    students: [],
  },
  {
    ...hindi,
    id: '6005',
    title: 'कहानी का समय',
    description: 'We listen to a story and act it out.',
    type: 2,
    starts: 'now',
    minutes: 45,
    plans: [{ name: 'प्यासा कौआ', outcome: 'Retells the story in order.\nSays what the crow&#39;s idea was.' }],
    students: ['Diya Nair'],
  },
  {
    id: '6006',
    title: 'Our farm friends',
    description: 'Songs and sounds, with a parent beside each child.',
    creator: teacher,
    className: 'Level 1',
    sectionName: 'A',
    subjectName: 'Animals',
    type: 3,
    starts: { day: 1, hour: 10 },
    minutes: 20,
    plans: [{ name: 'Who lives on the farm?', outcome: 'Names five animals~Matches each with its sound' }],
    students: ['Ira Menon', 'Kabir Shah'],
  },
  {
    ...hindi,
    id: '6007',
    title: 'Planning the coming term',
    description: 'For all teachers of the primary classes.',
    type: 1,
    starts: { day: 1, hour: 16 },
    plans: [],
    students: [],
  },
]
