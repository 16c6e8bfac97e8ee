/*
 * Draws all people from one template, which layers what is behind the head, clothes, neck, face
 * and hair, with eyes and mouth on top. Every part uses the same square of 100, with the face
 * centred at x = 50, so clothes and hair can be exchanged freely. The figures are built while the
 * module loads, so the parts and the template have to stand above them.
 */
import { svg } from 'lit-html'

/**
 * Fixed colours, unlike the accent variables, which come from the style sheets.
 */
export const SUN = '#ffd166'
export const DARK = '#2d2533'

/**
 * The common outline of all clothes. It reaches the lower edge at y = 100, so figures can stand on
 * a line without a gap.
 */
const shoulders = 'M12 100c0-21 14-31 38-31s38 10 38 31z'

/**
 * The open stroke at the neck is the collar; it is white whatever the colour of the shirt.
 */
const shirt = (colour: string) => svg`
  <path d=${shoulders} fill=${colour} />
  <path d="M41 68l9 12 9-12" fill="none" stroke="#fff" stroke-width="4" stroke-linejoin="round" stroke-linecap="round" />`

const uniform = svg`
  <path d=${shoulders} fill="#fff" />
  <path d="M46 74h8l3 26H43z" fill="var(--accent)" />`

/**
 * The cloth over the shoulder has to follow the shoulders, and its border the cloth, as later
 * paths cover earlier ones.
 */
const sari = svg`
  <path d=${shoulders} fill="var(--accent-pale)" />
  <path d="M62 70c14 3 26 11 26 30H30c8-14 20-24 32-30z" fill="var(--accent)" />
  <path d="M62 70c-12 6-24 16-32 30" fill="none" stroke=${SUN} stroke-width="4" />`

const shortHair = svg`<path d="M29 37c-3-17 8-27 21-27s24 10 21 27c-3-3-5-6-6-10-10 2-20 1-29-2-1 5-3 9-7 12z" fill=${DARK} />`

/**
 * Without anything behind the head, the undefined value renders as nothing.
 */
interface Look {
  skin: string
  behind?: unknown
  clothes: unknown
  hair: unknown
}

/** Head and shoulders in a square of 100, standing on its lower edge. */
const person = ({ skin, behind, clothes, hair }: Look) => svg`
  ${behind}
  ${clothes}
  <path d="M42 56h16v13a8 8 0 0 1-16 0z" fill=${skin} />
  <path d="M42 60q8 7 16 0v4q-8 7-16 0z" opacity=".15" />
  <ellipse cx="50" cy="41" rx="20" ry="22" fill=${skin} />
  ${hair}
  <path d="M42 42h0M58 42h0" stroke=${DARK} stroke-width="4" stroke-linecap="round" />
  <path d="M43 51q7 6 14 0" fill="none" stroke=${DARK} stroke-width="2" stroke-linecap="round" />`

/**
 * The bun is painted first, so head and hair cover its inner part.
 */
export const womanInSari = person({
  skin: '#b97a56',
  behind: svg`<circle cx="67" cy="21" r="10" fill=${DARK} />`,
  clothes: sari,
  hair: svg`<path d="M28 42c-3-20 8-31 22-31s25 11 22 31c-6-4-12-10-15-17-6 8-16 14-29 17z" fill=${DARK} />`,
})

/**
 * The scarf takes the place of the hair. Its second outline runs the opposite way round and so
 * cuts a hole for the face, from x = 31 to 69 and y = 23 to 63.
 */
export const womanWithScarf = person({
  skin: '#c98d63',
  clothes: shirt('var(--accent)'),
  hair: svg`
    <path d="M50 9c-18 0-25 14-25 32 0 13-5 24-10 32 12 6 24 8 37 8 12 0 22-3 33-8-5-8-10-19-10-32 0-18-7-32-25-32zm0 14c12 0 19 8 19 20s-8 20-19 20-19-8-19-20 7-20 19-20z" fill="var(--accent-mid)" />`,
})

/**
 * Turban and beard both count as hair, so they lie over the face. The beard's upper edge dips to y
 * = 58, below the mouth.
 */
export const manWithTurban = person({
  skin: '#b97a56',
  clothes: shirt('var(--accent-mid)'),
  hair: svg`
    <path d="M27 36c-4-19 9-29 23-29s27 10 23 29c-7-7-15-11-23-11s-16 4-23 11z" fill="var(--accent)" />
    <path d="M50 25c5-6 12-9 21-9" fill="none" stroke="var(--accent-mid)" stroke-width="3" />
    <path d="M30 42c0 17 8 25 20 25s20-8 20-25c-2 11-9 16-20 16s-18-5-20-16z" fill=${DARK} />`,
})

export const man = person({ skin: '#8d5a3c', clothes: shirt('var(--accent)'), hair: shortHair })

export const boy = person({ skin: '#a56a45', clothes: uniform, hair: shortHair })

/**
 * Plaits and ribbons lie behind, so the face and the uniform overlap them.
 */
export const girl = person({
  skin: '#c98d63',
  behind: svg`
    <path d="M27 40q-9 14-4 28M73 40q9 14 4 28" fill="none" stroke=${DARK} stroke-width="9" stroke-linecap="round" />
    <path d="M15 62l16 10M31 62l-16 10M69 62l16 10M85 62l-16 10" stroke=${SUN} stroke-width="5" stroke-linecap="round" />`,
  clothes: uniform,
  hair: svg`<path d="M28 42c-3-21 8-31 22-31s25 10 22 31c-10-3-18-10-22-19-4 9-12 16-22 19z" fill=${DARK} />`,
})

/**
 * Long hair is in two parts: one falls behind the shoulders to y = 74, the other frames the
 * forehead.
 */
export const womanInKurta = person({
  skin: '#a56a45',
  behind: svg`<path d="M26 40c0-20 10-30 24-30s24 10 24 30c0 14 2 24 5 34H21c3-10 5-20 5-34z" fill=${DARK} />`,
  clothes: shirt('var(--accent-mid)'),
  hair: svg`<path d="M28 42c-2-20 8-31 22-31s24 11 22 31c-5-4-8-9-9-15-8 3-18 3-26 0-1 6-4 11-9 15z" fill=${DARK} />`,
})

/** One person, cropped for a round avatar. */
export const portrait = (who: unknown) => svg`<svg class="portrait" viewBox="0 0 100 100" aria-hidden="true">${who}</svg>`
