/*
 * Draws the icons of resources as inline SVG. The drawings are built once, when the module loads,
 * and those for documents share `sheet`, which puts white strokes on a coloured page. `drawings`
 * pairs an icon name with a drawing and a tint, and `resourceIcon` looks the pair up and wraps it
 * in a scaled `svg`. A drawing that contains another has to stand below it, since the constants
 * are evaluated in order.
 */
import { html, svg } from 'lit-html'
import * as motifs from '../pictures/motifs'
import { cloud, coral, earth, ink, leaf, sky, sun, violet } from '../pictures/palette'
import './resourceIcons.css'

// Like the motifs, each drawing is centred on 0, 0 and stays within 24 of it.

const sheet = (colour: string, content: unknown) => svg`
  <path d="M-12 -21h17l12 12v25q0 5 -5 5h-24q-5 0 -5 -5v-32q0 -5 5 -5z" fill=${colour} />
  <path d="M5 -21l12 12h-8q-4 0 -4 -4z" fill="#fff" opacity="0.5" />
  <g fill="none" stroke="#fff" stroke-width="3">${content}</g>`

/**
 * The lines lie at y -2, 5 and 12, clear of the folded corner, which ends at y -9.
 */
const text = sheet(sky, svg`<path d="M-9 -2h18M-9 5h18M-9 12h10" />`)
/**
 * The stroke width set here replaces the 3 that the group in `sheet` passes down; the colour and
 * the missing fill are still inherited.
 */
const table = sheet(leaf, svg`<path d="M-9 -3h18v16h-18zM-9 5h18M-2 -3v16" stroke-width="2.5" />`)
/**
 * The letters P, D and F are drawn as strokes, so the icon does not depend on a font.
 */
const pdf = sheet(
  coral,
  svg`<path d="M-11.5 11v-11h2a3 3 0 0 1 0 6.5h-2M-2.5 0v11h1a4.5 5.5 0 0 0 0 -11zM7.5 11v-11h4.5M7.5 5.5h3.5" stroke-width="2.2" />`,
)
/**
 * Segments of no length are painted only with round or square line caps, so these three dots
 * depend on the cap style that applies to them.
 */
const other = sheet('#8793b2', svg`<path d="M-8 6v0M0 6v0M8 6v0" stroke-width="4.5" />`)
const test = sheet(violet, svg`<path d="M-10 -2l3 3l5 -6M3 0h7M-10 11l3 3l5 -6M3 12h7" />`)

/**
 * The note heads come last to cover the lower ends of the stems. Their right edges meet the outer
 * edges of the stems: -12.5 + 7.5 = -5, which is -7 plus half the stroke of 4.
 */
const sound = svg`
  <path d="M-7 13v-26l23 -5v26" fill="none" stroke=${ink} stroke-width="4" />
  <path d="M-7 -13l23 -5v7l-23 5z" fill=${ink} />
  <circle cx="-12.5" cy="13" r="7.5" fill=${violet} />
  <circle cx="10.5" cy="8" r="7.5" fill=${coral} />`

/**
 * The last two paths make a progress bar: a faint track 30 wide with its first 11 units coloured.
 */
const film = svg`
  <rect x="-22" y="-17" width="44" height="34" rx="7" fill=${violet} />
  <path d="M-5 -10l12 7l-12 7z" fill="#fff" stroke="#fff" stroke-width="2.5" />
  <path d="M-15 11h30" stroke="#fff" stroke-width="2.5" opacity="0.4" />
  <path d="M-15 11h11" stroke=${sun} stroke-width="2.5" />`

/**
 * The stand is painted first, so that the board, which reaches down to y 11, hides its top.
 */
const slides = svg`
  <path d="M0 10v5l-8 6M0 15l8 6" fill="none" stroke=${ink} stroke-width="3.5" />
  <rect x="-20" y="-19" width="40" height="30" rx="4" fill=${sun} />
  <path d="M-21 -19h42" stroke=${ink} stroke-width="4" />
  <path d="M-9 4v-5M0 4v-14M9 4v-9" stroke="#fff" stroke-width="5" />`

/**
 * The hills end in the same corner radius of 6 as the frame, so the green does not stick out at
 * the bottom.
 */
const photo = svg`
  <rect x="-21" y="-17" width="42" height="34" rx="6" fill=${sky} />
  <circle cx="10" cy="-7" r="5" fill=${sun} />
  <path d="M-21 9l13 -13l12 12l6 -5l11 8q0 6 -6 6h-30q-6 0 -6 -6z" fill=${leaf} />`

const animation = svg`
  <circle r="21" fill=${coral} />
  <path d="M3 -13l-11 15h7l-2 11l11 -15h-7z" fill="#fff" stroke="#fff" stroke-width="2" />`

const webPage = svg`
  <rect x="-21" y="-18" width="42" height="34" rx="6" fill=${sky} />
  <path d="M-21 -8v-4q0 -6 6 -6h30q6 0 6 6v4z" fill=${ink} />
  <path d="M-15 -13v0M-10 -13v0" stroke=${sun} stroke-width="3" />
  <path d="M-14 -1h10M-14 6h7" stroke="#fff" stroke-width="3" />
  <path d="M3 0l17 11l-8 2l-4 8z" fill=${sun} stroke=${sun} stroke-width="2.5" />`

/**
 * The three faces meet at 0, -1. `viewfinder` and `scene` reuse this cube at a smaller scale, so a
 * change here shows in those icons too.
 */
const cube = svg`
  <path d="M0 -21l19 10l-19 10l-19 -10z" fill=${sun} />
  <path d="M-19 -11l19 10v22l-19 -10z" fill=${coral} />
  <path d="M19 -11l-19 10v22l19 -10z" fill=${violet} />`

/**
 * At a scale of 0.64 the cube is about 12 units to either side, which leaves a gap to the corner
 * marks at 20.
 */
const viewfinder = svg`
  <path d="M-20 -11v-5q0 -4 4 -4h5M11 -20h5q4 0 4 4v5M20 11v5q0 4 -4 4h-5M-11 20h-5q-4 0 -4 -4v-5" fill="none" stroke=${ink} stroke-width="3" />
  <g transform="scale(0.64)">${cube}</g>`

/**
 * Scaled by 0.78 and raised by 1, the cube ends near y 15 and so stands on the ellipse, which
 * spans y 10 to 22.
 */
const scene = svg`
  <ellipse cy="16" rx="19" ry="6" fill=${cloud} />
  <g transform="translate(0 -1) scale(0.78)">${cube}</g>
  <path d="M-18 -19v6M-21 -16h6M20 -6v4M18 -4h4" stroke=${sky} stroke-width="2" />`

const openBook = svg`
  <path d="M-21 -11h42v27h-17q-4 4 -8 0h-17z" fill=${sky} stroke=${sky} stroke-width="3" />
  <path d="M0 -12q-7 -6 -18 -5v27q11 -1 18 5z" fill="#fff" />
  <path d="M0 -12q7 -6 18 -5v27q-11 -1 -18 5z" fill=${cloud} />
  <path d="M7 -15.5l6 -1.5v15l-3 -2.5l-3 3.5z" fill=${coral} />`

/**
 * The pencil is painted last, because it lies across the edge of the board and the paper.
 */
const homework = svg`
  <rect x="-17" y="-18" width="32" height="39" rx="5" fill=${earth} />
  <rect x="-13" y="-13" width="24" height="30" rx="2" fill="#fff" />
  <path d="M-6 -17h10" stroke=${ink} stroke-width="7" />
  <path d="M-8 -4h13M-8 3h8" stroke=${sky} stroke-width="2.5" />
  <path d="M17 -5l5 5l-13 13l-7 2l2 -7z" fill=${sun} />`

const lateClock = svg`
  <circle r="18" fill="#fff" stroke=${coral} stroke-width="5" />
  <path d="M0 -10v10l7 5" fill="none" stroke=${ink} stroke-width="3.5" />`

/** The drawing and the tint behind it, by the icon names that `getResourceIconName` and the lists use. */
const drawings = {
  'images/wordicon.png': [text, sky],
  'images/texticon.png': [text, ink],
  'images/excelicon.png': [table, leaf],
  'images/AudioRS.png': [sound, violet],
  'images/Videos_zorv.png': [film, violet],
  'images/Pdf.png': [pdf, coral],
  'images/ppt1.jpg': [slides, sun],
  'images/Image1.jpg': [photo, leaf],
  'images/Flash1.jpg': [animation, coral],
  'images/html_zorv.png': [webPage, sky],
  'images/Other.png': [other, ink],
  'images/ar_icon.PNG': [viewfinder, sun],
  'images/default_AR.png': [scene, violet],
  'images/3D.png': [cube, violet],
  'images/myBooks32.png': [openBook, sky],
  'images/EBooks.png': [openBook, sky],
  'images/Tests.png': [test, violet],
  'images/LabActivities.png': [motifs.flask, coral],
  'images/Homeworks.png': [homework, sun],
  'images/LearningResources.png': [motifs.books, leaf],
  'images/LateSubmission.png': [lateClock, coral],
} as const

/**
 * Derived from the table, so a new entry there extends the type, and a literal name without a
 * drawing does not compile.
 */
export type ResourceIconName = keyof typeof drawings

/** The coloured icon of a kind of file or activity, on a tinted square. `--icon-size` sets its width. */
export function resourceIcon(name: ResourceIconName) {
  // There is no fallback: a name outside the table would make this destructuring throw, so a plain
  // string has to be narrowed to the type beforehand.
  const [drawing, tint] = drawings[name]
  // Drawings reach at most 24 from the centre and the view box 36, which leaves a margin of 12 for
  // the tint. The icon is hidden from screen readers, so text beside it has to carry the meaning.
  return html`<svg class="resource-icon" data-icon=${name} style="--tint: ${tint}" viewBox="-36 -36 72 72" aria-hidden="true">${drawing}</svg>`
}
