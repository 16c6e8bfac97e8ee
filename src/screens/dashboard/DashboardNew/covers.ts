/*
 * Builds the pictures for subjects and themes by looking up a motif by name and drawing it in a
 * white circle beside the class name. Names that are not listed get the books, so a new subject or
 * theme still has a picture. The class name shrinks with its length to fit: 'VIII' gets 76 / 4 =
 * 19, while 'II' would get 38 and is held at 30.
 */
import { svg, type TemplateResult } from 'lit-html'
import * as motifs from './motifs'

/**
 * The 2 is lit-html's result type for svg templates. Motifs are placed inside an svg element,
 * where an html template would not be drawn.
 */
type Motif = TemplateResult<2>

/** By the name of the subject in small letters. */
const subjects = new Map<string, Motif>([
  ['mathematics', motifs.numbers],
  ['science', motifs.magnifier],
  ['general science', motifs.magnifier],
  ['physics', motifs.atom],
  ['chemistry', motifs.flask],
  ['biology', motifs.leafOfPlant],
  ['evs', motifs.tree],
  ['social studies', motifs.globe],
  ['english', motifs.english],
  ['hindi', motifs.hindi],
  ['kannada', motifs.kannada],
  ['general awareness', motifs.bulb],
  ['art and craft', motifs.palette],
  ['pixelwise', motifs.pixels],
  ['kind hearts', motifs.hearts],
  ['nature walk', motifs.flower],
  ['canvas days', motifs.easel],
])

interface ThemeLook {
  colour: string
  motif: Motif
}

/**
 * Keyed by the exact name, capitals included, unlike the subjects.
 */
const themes = new Map<string, ThemeLook>([
  ['Shapes and Colours', { colour: '#FDF9B2', motif: motifs.shapes }],
  ['All About Me', { colour: '#6C3DDA', motif: motifs.child }],
  ['Animals', { colour: '#00BC38', motif: motifs.cat }],
  ['Food', { colour: '#FF5F3C', motif: motifs.apple }],
  ['Holiday', { colour: '#4644EC', motif: motifs.suitcase }],
  ['Weather', { colour: '#009DF8', motif: motifs.weather }],
  ['Plants and Animals', { colour: '#55B250', motif: motifs.sprout }],
])
const otherTheme: ThemeLook = { colour: '#55B250', motif: motifs.books }

/**
 * Lowering the name first lets 'Science' and 'SCIENCE' find the same motif.
 */
export const subjectCover = (name: string, className: string) => cover(subjects.get(name.toLowerCase()) ?? motifs.books, className)

/**
 * Colour and motif come from one entry, so an unlisted theme gets both from otherTheme.
 */
export function themeLook(name: string, className: string): { colour: string; picture: TemplateResult } {
  const { colour, motif } = themes.get(name) ?? otherTheme
  return { colour, picture: cover(motif, className) }
}

/** The class is part of the picture: no two classes have the same. */
const cover = (motif: Motif, className: string) => svg`
  <svg class="cover" viewBox="0 0 120 72" aria-hidden="true">
    <text x="8" y="64" font-size=${Math.min(30, 76 / className.length)} font-weight="800" fill="currentColor" opacity="0.3">${className}</text>
    <circle cx="84" cy="36" r="29" fill="#fff" />
    <g transform="translate(84 36)">${motif}</g>
  </svg>`

/** Where there is nothing to teach yet. */
export const emptyShelf = svg`
  <svg class="empty-shelf" viewBox="-30 -30 60 60" aria-hidden="true">
    <circle r="30" fill="var(--accent-soft)" />
    ${motifs.books}
  </svg>`
