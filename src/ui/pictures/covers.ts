/*
 * Finds a colour and a motif for a subject or theme by its name, and draws the motif on a cover
 * behind which the class name shows faintly. Unknown names fall back to a shelf of books, so a
 * lookup always yields a look. The cover itself does not paint the colour: its text takes the
 * current text colour, and the look's colour is handed to the caller.
 */
import { svg, type TemplateResult } from 'lit-html'
import * as motifs from './motifs'

/**
 * The number 2 marks templates made with `svg`. One made with `html` would not get SVG nodes when
 * placed inside the cover, and the type rules it out.
 */
type Motif = TemplateResult<2>

export interface Look {
  colour: string
  motif: Motif
}

/** By the subject's name in lower case. */
const subjects = new Map<string, Look>([
  ['mathematics', { colour: '#3553C7', motif: motifs.numbers }],
  ['science', { colour: '#0F8278', motif: motifs.magnifier }],
  ['general science', { colour: '#0F8278', motif: motifs.magnifier }],
  ['physics', { colour: '#27598F', motif: motifs.atom }],
  ['chemistry', { colour: '#8A3FA8', motif: motifs.flask }],
  ['biology', { colour: '#2E7D43', motif: motifs.leafOfPlant }],
  ['evs', { colour: '#2E7D43', motif: motifs.tree }],
  ['social studies', { colour: '#B4571C', motif: motifs.globe }],
  ['english', { colour: '#C23B55', motif: motifs.english }],
  ['hindi', { colour: '#C8481F', motif: motifs.hindi }],
  ['kannada', { colour: '#A8323A', motif: motifs.kannada }],
  ['general awareness', { colour: '#5B47C2', motif: motifs.bulb }],
  ['art and craft', { colour: '#B23A86', motif: motifs.palette }],
  ['pixelwise', { colour: '#22709E', motif: motifs.pixels }],
  ['kind hearts', { colour: '#C23B55', motif: motifs.hearts }],
  ['nature walk', { colour: '#4C7D24', motif: motifs.flower }],
  ['canvas days', { colour: '#8A3FA8', motif: motifs.easel }],
])
const otherSubject: Look = { colour: '#46557F', motif: motifs.books }

/**
 * Unlike the subjects, these are matched exactly as written: "animals" finds nothing and gets the
 * look of `otherTheme`.
 */
const themes = new Map<string, Look>([
  ['Shapes and Colours', { colour: '#FDF9B2', motif: motifs.shapes }],
  ['All About Me', { colour: '#6C3DDA', motif: motifs.child }],
  ['Animals', { colour: '#00BC38', motif: motifs.cat }],
  ['Food', { colour: '#FF5F3C', motif: motifs.apple }],
  ['Holiday', { colour: '#4644EC', motif: motifs.suitcase }],
  ['Weather', { colour: '#009DF8', motif: motifs.weather }],
  ['Plants and Animals', { colour: '#55B250', motif: motifs.sprout }],
])
const otherTheme: Look = { colour: '#55B250', motif: motifs.books }

/**
 * Lower-cases the name first, so the keys of `subjects` must be in lower case or they are never
 * found.
 */
export const lookOfSubject = (name: string) => subjects.get(name.toLowerCase()) ?? otherSubject

export const lookOfTheme = (name: string) => themes.get(name) ?? otherTheme

/**
 * Returns the picture alone; the matching colour comes from `lookOfSubject`. The class name
 * shrinks as it grows longer: two characters are drawn at size 30, four at 76 / 4 = 19.
 */
export const subjectCover = (name: string, className: string) => cover(lookOfSubject(name).motif, className)

/**
 * Hands out the colour with the picture, so that both come from one lookup and cannot disagree.
 */
export function themeLook(name: string, className: string): { colour: string; picture: TemplateResult } {
  const { colour, motif } = lookOfTheme(name)
  return { colour, picture: cover(motif, className) }
}

/** The picture shows the class, so that each class has its own. */
const cover = (motif: Motif, className: string) => svg`
  <svg class="cover" viewBox="0 0 120 72" aria-hidden="true">
    <text x="8" y="64" font-size=${Math.min(30, 76 / className.length)} font-weight="800" fill="currentColor" opacity="0.3">${className}</text>
    <circle cx="84" cy="36" r="29" fill="#fff" />
    <g transform="translate(84 36)">${motif}</g>
  </svg>`

/** The picture for a teacher without subjects. */
export const emptyShelf = svg`
  <svg width="128" viewBox="-30 -30 60 60" aria-hidden="true">
    <circle r="30" fill="var(--accent-soft)" />
    ${motifs.books}
  </svg>`
