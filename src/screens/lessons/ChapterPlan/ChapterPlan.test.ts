/*
 * Each test fills the plan tables, opens the page and compares the headings and texts drawn, so
 * the queries and the view are tested together. The cases cover the wording of the class types,
 * the choice between the English and the Hindi plan, and a chapter without general information.
 */
import { beforeEach, expect, test } from 'vitest'
import { headings, open, resetDevice } from '../../../testing/screen'
import { textsOf } from '../../../testing/testPage'

beforeEach(resetDevice)

const ofChapter = { UserId: '501', TopicId: '12' }
const keys = { UserID: 501, ChapterDropDown: 12, chapterName: '1. Heat', ClassSectionIdDropDown: 7 }
/**
 * Concepts is one space, which must count as empty and leave out its row.
 */
const general = { ...ofChapter, Class: 'VII', Topics: 'Heat', Concepts: ' ', GeneralObjectives: 'English', LearningOutComes: '• A • B' }
/**
 * The '<b>' in the homework name must show up literally, since homework is plain text and not
 * markup.
 */
const task = { ...ofChapter, Day: '2', PeriodName: '3', Description: 'Stir', HomeWork: '[{"HomeworkName":"<b>Read","Url":"a.org"}]' }

test.each([
  ['Primary', 'Chapter Plan: 1. Heat', ['Chapter', 'General Objectives'], ['Day 2', 'Day 1']],
  ['Pre-KG', 'Theme Plan: 1. Heat', ['Theme', 'General Objectives'], ['Week 2', 'Week 1']],
  ['Higher Secondary', 'Chapter Plan: 1. Heat', ['Chapter', 'Learning Objectives', 'Learning Outcomes'], ['2', '1']],
])('a plan of a %s class has its wording, and identical tasks once in stored order', async (classType, title, labels, days) => {
  // The first and third rows are identical and merge into one, ahead of the second. The second has
  // unreadable homework, so only the first one's two homework lines are expected.
  const TaskDetails = [task, { ...task, Day: '1', HomeWork: '{"broken' }, task]
  await open('ChapterPlan', { keys: { ...keys, classType }, tables: { ChapterPlanGeneralInfo: [general], TaskDetails } })
  expect(headings()).toEqual([title, 'Task Details', ...days])
  expect(textsOf('.general dt')).toEqual(['Class', 'Subject', ...labels])
  expect(textsOf('.task dd p')).toEqual(['<b>Read', 'a.org'])
  const isHigherSecondary = classType === 'Higher Secondary'
  expect(textsOf('.task header p').includes('No. of Periods: 3')).toBe(isHigherSecondary)
  // Each line break is turned into the texts before and after it. Outcomes are shown only for
  // higher secondary, so the other classes expect no break at all.
  const lines = [...document.querySelectorAll('.general dd br')].map(({ previousSibling, nextSibling }) =>
    [previousSibling, nextSibling].map(line => line?.textContent?.trim()),
  )
  expect(lines).toEqual(isHigherSecondary ? [['• A', '• B']] : [])
})

// The Hindi plan needs both a Hindi subject and an 'en-hi' row. If either is absent, the general
// plan is read, along with the tasks of both languages.
test.each([
  ['HINDI II', 'en-hi', ['हिंदी', 'हिलाओ']],
  ['Hindi', 'en-kn', ['English', 'Stir', 'हिलाओ']],
  ['Science', 'en-hi', ['English', 'Stir', 'हिलाओ']],
])('with the subject %s and a row in %s the plan reads %j', async (subjectname, languageCode, shown) => {
  await open('ChapterPlan', {
    keys,
    tables: {
      Subject: [{ UserID: '501', ClassSectionID: '7', subjectname }],
      ChapterPlanGeneralInfo: [general],
      LanguageSupportChapterPlanGeneralInfo: [{ ...general, GeneralObjectives: 'हिंदी', languageCode }],
      TaskDetails: [task, { ...task, Description: 'हिलाओ', languageCode }],
    },
  })
  expect(textsOf('.lesson-markup')).toEqual(shown)
})

test('a chapter without general information shows no tasks either', async () => {
  await open('ChapterPlan', { keys, tables: { TaskDetails: [task] } })
  expect(headings()).toEqual(['Chapter Plan: 1. Heat', 'No plan yet'])
})
