/*
 * Draws the motifs for the covers as SVG fragments without an `svg` element of their own; the
 * covers move them into place and supply the view box. SVG paints in document order, so within a
 * motif the order of the shapes decides what covers what. Shapes without `cx` or `cy` lie at 0,
 * and open curves need `fill="none"`, since SVG would otherwise fill them in black. The templates
 * are built once, when the module loads, and so are the colours put into them.
 */
import { svg } from 'lit-html'
import { cloud, coral, earth, ink, leaf, sky, sun } from './palette'

// Every motif is centred on 0, 0 and stays within 24 of it. Few colours, round ends and no outlines keep them consistent.

const letters = (text: string, colour: string) => svg`
  <text y="1" font-size="32" font-weight="700" text-anchor="middle" dominant-baseline="central" fill=${colour}>${text}</text>`

/**
 * `letters` must be defined above these three lines, because they call it while the module loads.
 */
export const english = letters('Aa', sky)
export const hindi = letters('अ', coral)
export const kannada = letters('ಕ', leaf)

/**
 * The two subpaths ending in "v0" are the dots of the division sign. They have no length, so the
 * round line ends alone draw them, 5 wide; with flat ends they would vanish.
 */
export const numbers = svg`
  <g stroke-width="5" stroke-linecap="round">
    <path d="M-11 -18v14M-18 -11h14" stroke=${coral} />
    <path d="M6 -16l10 10M16 -16l-10 10" stroke=${sky} />
    <path d="M-18 11h14" stroke=${leaf} />
    <path d="M4 11h14M11 3.5v0M11 18.5v0" stroke=${sun} />
  </g>`

/**
 * The handle comes first, so that the rim of the glass covers its inner end at 7, 7.
 */
export const magnifier = svg`
  <path d="M7 7l12 12" stroke=${coral} stroke-width="7" stroke-linecap="round" />
  <circle cx="-4" cy="-4" r="15" fill=${cloud} stroke=${ink} stroke-width="4" />
  <path d="M-11 3c-3 -9 3 -15 14 -14c1 11 -5 17 -14 14z" fill=${leaf} />`

/**
 * Three equal ellipses, 60 degrees apart; a fourth turn, to 180, would fall on the first. Each
 * reaches 22 plus half the stroke, 23.5, which leaves hardly any room to grow.
 */
export const atom = svg`
  <g fill="none" stroke=${sky} stroke-width="3">
    <ellipse rx="22" ry="8" />
    <ellipse rx="22" ry="8" transform="rotate(60)" />
    <ellipse rx="22" ry="8" transform="rotate(120)" />
  </g>
  <circle r="5" fill=${coral} />`

/**
 * The liquid lies over the glass, and both end at 21. If the outline changes, the lower path has
 * to follow, or the liquid spills over the edge.
 */
export const flask = svg`
  <path d="M-6 -20v12l-13 23c-2 4 0 6 4 6h30c4 0 6 -2 4 -6l-13 -23v-12z" fill=${cloud} />
  <path d="M-11 2h22l7 13c2 4 1 6 -3 6h-30c-4 0 -5 -2 -3 -6z" fill=${coral} />
  <path d="M-9 -20h18" stroke=${ink} stroke-width="4" stroke-linecap="round" />
  <circle cx="-4" cy="12" r="3" fill=${sun} />
  <circle cx="5" cy="8" r="2" fill=${sun} />`

/**
 * The line starts outside the blade, at -17, 17, and so serves as stalk and vein in one.
 */
export const leafOfPlant = svg`
  <path d="M-13 11c-5 -18 7 -28 29 -27c1 21 -11 32 -29 27z" fill=${leaf} />
  <path d="M-17 17c6 -9 12 -16 22 -22" fill="none" stroke=${ink} stroke-width="3" stroke-linecap="round" />`

/**
 * The stand is an open arc of radius 19 around a ball of radius 15, and the gap between them shows
 * only because the arc is not filled. Its turn of 12 degrees is about 0, 0, not about the centre
 * of the ball.
 */
export const globe = svg`
  <path d="M-6 -21a19 19 0 1 1 -8 33" transform="rotate(12)" fill="none" stroke=${ink} stroke-width="3" stroke-linecap="round" />
  <circle cx="-1" cy="-3" r="15" fill=${sky} />
  <path d="M-13 -9c5 -9 12 -8 12 -4s-6 4 -5 8s-5 3 -7 -4zM2 1c4 -4 11 -3 11 0s-5 10 -8 10s-6 -7 -3 -10z" fill=${leaf} />
  <path d="M-8 21h16" stroke=${ink} stroke-width="4" stroke-linecap="round" />`

/**
 * The trunk reaches up to 3 and the crown down to 7, so the crown hides the trunk's round top.
 */
export const tree = svg`
  <circle cx="12" cy="-11" r="9" fill=${sun} />
  <path d="M-5 19v-16" stroke=${earth} stroke-width="6" stroke-linecap="round" />
  <path d="M-5 -19a10 10 0 0 1 10 9a9 9 0 0 1 -1 17h-18a9 9 0 0 1 -1 -17a10 10 0 0 1 10 -9z" fill=${leaf} />
  <path d="M-17 20h34" stroke=${leaf} stroke-width="4" stroke-linecap="round" />`

export const bulb = svg`
  <path d="M0 -20a14 14 0 0 1 8 25q-2 2 -2 5h-12q0 -3 -2 -5a14 14 0 0 1 8 -25z" fill=${sun} />
  <path d="M-5 14h10M-3 20h6" stroke=${ink} stroke-width="4" stroke-linecap="round" />
  <path d="M-4 -7l4 4l4 -4M0 -3v12" fill="none" stroke=${earth} stroke-width="2" stroke-linecap="round" />`

export const palette = svg`
  <path d="M0 -18c14 0 22 8 22 17c0 8 -7 9 -12 8c-5 -1 -7 3 -5 6c2 4 -1 6 -6 6c-13 0 -21 -8 -21 -18c0 -11 9 -19 22 -19z" fill=${earth} />
  <circle cx="-12" cy="-1" r="4" fill=${coral} />
  <circle cx="-5" cy="-10" r="4" fill=${sun} />
  <circle cx="6" cy="-10" r="4" fill=${leaf} />
  <circle cx="13" cy="-2" r="3.5" fill=${sky} />`

/**
 * The squares are 7 wide and start 7 apart, at -13, -6, 1 and 8, by turns at heights -4 and -11.
 * So they touch only at their corners.
 */
export const pixels = svg`
  <rect x="-21" y="-18" width="42" height="29" rx="4" fill=${ink} />
  <path d="M-13 -4h7v7h-7z" fill=${coral} />
  <path d="M-6 -11h7v7h-7z" fill=${sun} />
  <path d="M1 -4h7v7h-7z" fill=${leaf} />
  <path d="M8 -11h7v7h-7z" fill=${sky} />
  <path d="M-8 19h16M0 12v6" stroke=${ink} stroke-width="4" stroke-linecap="round" />`

/**
 * Stands before `hearts`, which reads it while the module loads. The tip is at 0, 16, and the
 * sides reach about 17 each way.
 */
const heart = 'M0 16c-12 -8 -17 -14 -17 -21a9 9 0 0 1 17 -4a9 9 0 0 1 17 4c0 7 -5 13 -17 21z'

/**
 * The small heart is scaled first and moved afterwards. At 0.45, it is about 15 wide around x =
 * 14, and so stays within the circle.
 */
export const hearts = svg`
  <path d=${heart} transform="translate(-4 2)" fill=${coral} />
  <path d=${heart} transform="translate(14 -9) scale(0.45)" fill=${sun} />`

/**
 * A petal is turned about 0, 0 and then lifted by 6, so the ring's centre is 0, -6, where the last
 * circle covers the inner ends. Five petals need steps of 360 / 5 = 72 degrees; the first one
 * lands at 0, -14.
 */
export const flower = svg`
  <path d="M0 0v20M0 16q3 -9 12 -9q-1 9 -12 9" fill=${leaf} stroke=${leaf} stroke-width="3" stroke-linecap="round" />
  <g fill=${coral}>
    ${[0, 72, 144, 216, 288].map(turn => svg`<circle cy="-8" r="6.5" transform="translate(0 -6) rotate(${turn})" />`)}
  </g>
  <circle cy="-6" r="5" fill=${sun} />`

/**
 * The legs start at 8, just above the canvas's lower edge at 10, and are drawn first so that the
 * canvas hides their ends.
 */
export const easel = svg`
  <path d="M-10 8l-5 13M10 8l5 13M0 -21v6" stroke=${earth} stroke-width="4" stroke-linecap="round" />
  <rect x="-18" y="-16" width="36" height="26" rx="2" fill=${cloud} />
  <circle cx="9" cy="-8" r="4" fill=${sun} />
  <path d="M-18 10v-6l10 -10l9 9l5 -5l12 10v2z" fill=${leaf} />`

/**
 * The books are 9 high and start at 10, 1 and -8, so they lie on each other without gaps. The
 * circle's lowest point, -14 + 6 = -8, rests on the top one. Also the motif for unknown names.
 */
export const books = svg`
  <rect x="-18" y="10" width="36" height="9" rx="2" fill=${sky} />
  <rect x="-14" y="1" width="32" height="9" rx="2" fill=${coral} />
  <rect x="-18" y="-8" width="32" height="9" rx="2" fill=${leaf} />
  <circle cx="-3" cy="-14" r="6" fill=${sun} />
  <path d="M-3 -18q1 -6 8 -5q-1 6 -8 5z" fill=${leaf} />`

/**
 * The triangle's stroke has the colour of its fill and only rounds the corners. It adds 1.5 on
 * each side, so the base ends at 21.5.
 */
export const shapes = svg`
  <circle cx="-10" cy="-8" r="10" fill=${coral} />
  <rect x="2" y="-17" width="17" height="17" rx="3" fill=${sky} />
  <path d="M0 3l12 17h-24z" fill=${sun} stroke=${sun} stroke-width="3" stroke-linejoin="round" />`

/**
 * The order matters: hair behind, then the face, then the hair over the forehead, then eyes and
 * mouth. The eyes are dots without length that need the round line ends.
 */
export const child = svg`
  <path d="M-16 2a16 17 0 0 1 32 0v3h-32z" fill=${ink} />
  <circle cy="3" r="14" fill=${earth} />
  <path d="M-14 0q14 -2 17 -11q4 8 11 11a14 14 0 0 0 -28 0z" fill=${ink} />
  <path d="M-5 4v0M5 4v0" stroke=${ink} stroke-width="3.5" stroke-linecap="round" />
  <path d="M-5 10q5 4 10 0" fill="none" stroke=${ink} stroke-width="2" stroke-linecap="round" />`

export const cat = svg`
  <path d="M-16 -3v-16l11 6h10l11 -6v16a16 15 0 0 1 -32 0z" fill=${sun} stroke=${sun} stroke-width="3" stroke-linejoin="round" />
  <path d="M-7 -1v2M7 -1v2" stroke=${ink} stroke-width="4" stroke-linecap="round" />
  <path d="M-2 5h4l-2 2zM0 7v2" fill=${coral} stroke=${coral} stroke-width="2" stroke-linejoin="round" />
  <path d="M-21 4l8 1M-20 10l7 -1M21 4l-8 1M20 10l-7 -1" stroke=${ink} stroke-width="1.5" stroke-linecap="round" />`

export const apple = svg`
  <path d="M0 -8c5 -5 18 -4 18 9c0 10 -8 19 -13 19q-3 0 -5 -1q-2 1 -5 1c-5 0 -13 -9 -13 -19c0 -13 13 -14 18 -9z" fill=${coral} />
  <path d="M0 -8q0 -6 3 -10" fill="none" stroke=${earth} stroke-width="3" stroke-linecap="round" />
  <path d="M3 -12q3 -9 13 -8q-2 9 -13 8z" fill=${leaf} />`

/**
 * The straps run over the full height of the case, from -10 to 18, and the circle sits at its
 * middle, 4. Change these together.
 */
export const suitcase = svg`
  <path d="M-7 -10v-5q0 -3 3 -3h8q3 0 3 3v5" fill="none" stroke=${ink} stroke-width="3.5" />
  <rect x="-20" y="-10" width="40" height="28" rx="5" fill=${coral} />
  <path d="M-11 -10v28M11 -10v28" stroke=${earth} stroke-width="4" />
  <circle cy="4" r="6" fill=${sun} />`

/**
 * The cloud is drawn after the sun and covers part of it.
 */
export const weather = svg`
  <circle cx="8" cy="-9" r="10" fill=${sun} />
  <path d="M-11 9a8 8 0 0 1 -1 -16a11 11 0 0 1 21 2a7 7 0 0 1 2 14z" fill=${cloud} />
  <path d="M-9 15l-2 5M1 15l-2 5M11 15l-2 5" stroke=${sky} stroke-width="3.5" stroke-linecap="round" />`

/**
 * The stem starts at 6, just below the pot's rim at 5, and the pot is painted over its end.
 */
export const sprout = svg`
  <path d="M0 6v-14" stroke=${leaf} stroke-width="3.5" stroke-linecap="round" />
  <path d="M0 -6q-3 -12 -17 -11q1 12 17 11zM0 -9q2 -12 16 -12q0 12 -16 12z" fill=${leaf} />
  <path d="M-12 5h24l-3 15h-18z" fill=${earth} stroke=${earth} stroke-width="2" stroke-linejoin="round" />
  <circle cx="12" cy="-15" r="4" fill=${coral} />
  <path d="M12 -19v8" stroke=${ink} stroke-width="1.5" />`
