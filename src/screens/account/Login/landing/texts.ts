/*
 * Holds the wording of three landing sections as plain data, apart from their markup. The sections
 * map over these lists in the order given here, so adding, removing or moving an entry needs no
 * change elsewhere. Strings are inserted as text, so markup in them would be shown literally.
 */
import * as groups from '../pictures/groups'
import { barsIcon, pathsIcon, pencilIcon, playIcon } from '../pictures/tileIcons'

/**
 * Each entry becomes one tile. The icon is a finished template, not a name to look up.
 */
export const features = [
  { icon: playIcon, title: 'Interactive Lessons', text: 'Stage by stage, with videos and quizzes.' },
  { icon: pathsIcon, title: 'Adaptive Learning', text: 'Work for all, for a group or for one.' },
  { icon: barsIcon, title: 'Progress Tracking', text: 'Who has handed in, and how it went.' },
  { icon: pencilIcon, title: 'Content Creation', text: 'Your own lessons next to the school’s.' },
]

/**
 * Each entry gives both a panel and a picture, and the two lists are rendered in this same order.
 * The first entry is special: its panel is open when the page appears, so moving another group to
 * the top changes what visitors see first. The number of benefits may differ from group to group.
 */
export const users = [
  {
    name: 'Teachers',
    picture: groups.teachers,
    benefits: [
      'A lesson opens with everything that belongs to it',
      'Homework and tests reach the class in a few taps',
      'Marks given without a network are kept and sent later',
      'One list shows whose work is waiting for you',
    ],
  },
  {
    name: 'Students',
    picture: groups.students,
    benefits: [
      'Work that fits: for all, for a group or for one',
      'A clear date for every task',
      'Marks that come with a word on what to practise next',
    ],
  },
  {
    name: 'Schools',
    picture: groups.schools,
    benefits: [
      'All sections of a class teach from the same chapters',
      'The phones, tablets and computers that are there will do',
      'A day without a network is still a school day',
    ],
  },
  {
    name: 'Parents',
    picture: groups.parents,
    benefits: [
      'At the parents’ meeting, each child’s results are at hand',
      'Homework has a date, so an evening can be planned',
      'No marked work gets lost on its way',
    ],
  },
]

/**
 * Each entry becomes a panel with the question as its summary. An answer is a single paragraph.
 * The one on forgotten passwords quotes the label of a button, so the two have to be changed
 * together.
 */
export const questions = [
  {
    question: 'Which login name do I use?',
    answer: 'That of your account on the school’s learning platform. Your school gives it to you; there is nothing to register here.',
  },
  {
    question: 'I have forgotten my password. What now?',
    answer:
      'Tap “Forgot Password?” next to the sign-in. You need a network for it, and the answer to your security question or a code that is sent to you.',
  },
  {
    question: 'Do I need a network in class?',
    answer: 'Not for what is on your device. You need one to sign in, to fetch new content and to send work to students.',
  },
  {
    question: 'What happens to marks that I give offline?',
    answer:
      'They are kept on your device and go to the school when there is a network again. No download replaces marks that are still waiting.',
  },
  {
    question: 'How do my classes get onto the device?',
    answer: 'After the first sign-in you choose a class and see how far it is. Large files, such as videos, come when you want them.',
  },
  {
    question: 'Can two teachers share a device?',
    answer: 'No. A device belongs to one teacher, so that marks and plans never get mixed up.',
  },
  {
    question: 'Which devices does it run on?',
    answer: 'On phones, tablets and computers with an up-to-date browser. Install it from the browser, and it opens like any other app.',
  },
]
