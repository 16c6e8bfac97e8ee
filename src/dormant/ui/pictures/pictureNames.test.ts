/*
 * Checks the cover names for subjects and for pre-primary themes, including the fallbacks for
 * unknown ones.
 */
import { expect, test } from 'vitest'
import { subjectPicture, themePicture } from './pictureNames'

// Prefix rules reach further than the class they seem to name: IX begins with "I" and gets the
// mathematics cover of I*, and VI gets the social studies cover of V*.
test.each([
  ['Mathematics', 'VII-B', 'VIIMathematics.png'],
  ['mathematics', 'III-2025', 'III-2025Mathematics.png'],
  ['Mathematics', 'III-A', 'III-2022Mathematics.png'],
  ['Mathematics', 'IX', 'IMathematics_new2023.png'],
  ['Social Studies', 'III', 'IIISocialStudies.png'],
  ['Social Studies', 'VI', 'V-2022socialstudies.png'],
  ['Science', 'II', 'Predefault.png'],
  ['Kind Hearts', 'I', 'I-2024KindHearts.png'],
  ['Kind Hearts', 'IX', 'defaultSubject.png'],
  ['Sanskrit', 'VIII', 'VIIISocialSciences.png'],
])('%s in class %s has the cover %s', (subject, className, picture) => {
  expect(subjectPicture(subject, { className })).toBe(picture)
})

test.each([
  ['Hindi', 'PreHindi.png'],
  ['Sanskrit', 'Predefault.png'],
  ['Physics', 'evs.png'],
])('%s before the first class has the cover %s', (subject, picture) => {
  expect(subjectPicture(subject, { className: 'Level 1', classType: 'Pre-KG' })).toBe(picture)
})

// Animals has no picture for Level 2, and Rivers is no known theme, so both give the default.
test.each([
  ['All About Me', 'Beginner', 'BeginnerAllAboutMe.png'],
  ['Animals', 'Level 1-2023', 'Level1-2023Animals.png'],
  ['Animals', 'Level 2', 'default.png'],
  ['Rivers', 'Level 1', 'default.png'],
])('the theme %s in class %s has the cover %s', (theme, className, picture) => {
  expect(themePicture(theme, { className })).toBe(picture)
})
