/*
 * Keeps the app's line icons as path data by name and wraps the chosen path in one shared `svg`
 * template. That template sets neither stroke nor fill, so the look of the lines depends on the
 * styles for the `icon` class. Subpaths that end in "v0" have no length and are meant as dots,
 * such as the six of `grip`; they appear only where the line ends are round or square. A path must
 * fit the 24 by 24 view box, with room for half the stroke: "M5 12h14" runs from 5 to 19 at half
 * height.
 */
import { html } from 'lit-html'
import './icons.css'

/** SVG paths on a 24 by 24 grid, with a stroke width of 2. */
const lines = {
  menu: 'M4 6.5h16M4 12h16M4 17.5h16',
  close: 'M6 6l12 12M18 6L6 18',
  home: 'M3.5 11.5L12 4l8.5 7.5M6 9.5V20h12V9.5M10 20v-6h4v6',
  bell: 'M4 17.5h16c-1.5-1.5-2-3.5-2-7a6 6 0 0 0-12 0c0 3.5-.5 5.5-2 7M10 20.5h4',
  person: 'M8 8a4 4 0 0 0 8 0a4 4 0 0 0-8 0M4.5 20.5c.5-4 3.5-6 7.5-6s7 2 7.5 6',
  sync: 'M4.5 12a7.5 7.5 0 0 1 13.5-4.5L20 9.5M20 4.5v5h-5M19.5 12a7.5 7.5 0 0 1-13.5 4.5L4 14.5M4 19.5v-5h5',
  globe: 'M3.5 12a8.5 8.5 0 0 0 17 0a8.5 8.5 0 0 0-17 0h17M12 3.5c4.5 4.5 4.5 12.5 0 17c-4.5-4.5-4.5-12.5 0-17',
  calendar: 'M4 6h16v14H4zM4 10.5h16M8 3.5v4M16 3.5v4',
  checklist: 'M4 6.5l1.5 1.5L8.5 5M12 6.5h8M4 13l1.5 1.5l3-3M12 13h8M4 19.5l1.5 1.5l3-3M12 19.5h8',
  screen: 'M3.5 5h17v11.5h-17zM8 20.5h8M10.5 8.5v4.5l4-2.25z',
  trophy: 'M8 4h8v6a4 4 0 0 1-8 0zM8 6H4.5c0 3 1 4.5 3.5 4.5M16 6h3.5c0 3-1 4.5-3.5 4.5M12 14v6M8 20h8',
  chart: 'M4 20h16M7 16v-4M12 16V5M17 16V9',
  sliders: 'M4 7.5h9M17 7.5h3M13 7.5a2 2 0 0 0 4 0a2 2 0 0 0-4 0M4 16.5h3M11 16.5h9M7 16.5a2 2 0 0 0 4 0a2 2 0 0 0-4 0',
  leave: 'M13.5 4H5v16h8.5M10 12h10.5M17 8.5l3.5 3.5l-3.5 3.5',
  download: 'M12 4v11M7 10.5l5 5l5-5M4.5 20h15',
  upload: 'M12 15.5v-11M7 9l5-5l5 5M4.5 20h15',
  send: 'M20.5 3.5l-17 7l7 3l3 7zM10.5 13.5l4-4',
  eye: 'M3 12c2.5-4 5.5-6 9-6s6.5 2 9 6c-2.5 4-5.5 6-9 6s-6.5-2-9-6M9.5 12a2.5 2.5 0 0 0 5 0a2.5 2.5 0 0 0-5 0',
  eyeClosed: 'M3 10c2.5 4 5.5 6 9 6s6.5-2 9-6M5.5 13.5L3.5 16M9.5 15.5L8.5 18.5M14.5 15.5l1 3M18.5 13.5l2 2.5',
  speech: 'M4 5h16v11.5h-8.5L7 20.5v-4H4z',
  book: 'M12 6.5c-2.5-1.5-5-2-8.5-2v13c3.5 0 6 .5 8.5 2c2.5-1.5 5-2 8.5-2v-13c-3.5 0-6 .5-8.5 2v13',
  question: 'M3.5 12a8.5 8.5 0 0 0 17 0a8.5 8.5 0 0 0-17 0M9.5 10a2.5 2.5 0 1 1 3.5 2.300q-1 .5-1 1.700M12 16.700v0',
  film: 'M4 8h16v12H4zM7 4h10M10.5 11.5v5l4-2.5z',
  clock: 'M3.5 12a8.5 8.5 0 0 0 17 0a8.5 8.5 0 0 0-17 0M12 7.5V12l3 2',
  flag: 'M6 21V4h12l-2.5 4.5L18 13H6',
  tick: 'M5 12.5l4.5 4.5L19 7.5',
  shield: 'M12 3.5l7.5 2.5v5.5c0 4.5-3 7.5-7.5 9c-4.5-1.5-7.5-4.5-7.5-9V6zM9 12l2 2l4-4',
  document: 'M6 3.5h8l4.5 4.5v12.5h-12.5zM14 3.5v4.5h4.5M9 12.5h6M9 16h6',
  printer: 'M7 8.5V4h10v4.5M7 16.5H4v-8h16v8h-3M7 13.5h10v7H7z',
  pencil: 'M4 20l1-4.5L16 4.5L19.5 8l-11 11zM13.5 7l3.5 3.5',
  information: 'M3.5 12a8.5 8.5 0 0 0 17 0a8.5 8.5 0 0 0-17 0M12 11v5.5M12 7.5v0',
  phone: 'M5 4h4l1.5 4.5L8 10.5c1 2.5 3 4.5 5.5 5.5l2-2.5L20 15v4c0 1-.5 1.5-1.5 1.5C10.5 20.5 3.5 13.5 3.5 5.5C3.5 4.5 4 4 5 4',
  mail: 'M3.5 5.5h17v13h-17zM3.5 6.5l8.5 7l8.5-7',
  place: 'M12 21c-4-4.5-6.5-7.5-6.5-11a6.5 6.5 0 0 1 13 0c0 3.5-2.5 6.5-6.5 11M9.5 10a2.5 2.5 0 0 0 5 0a2.5 2.5 0 0 0-5 0',
  next: 'M9.5 6l6 6l-6 6',
  outside: 'M10 5H5v14h14v-5M13.5 4.5h6v6M19 5l-8 8',
  filter: 'M3.5 5h17l-6.5 8v6.5l-4-2V13z',
  offline:
    'M3.5 3.5l17 17M5 12.5c1-1 2.5-2 4-2.5M12.5 9.5c2.5.2 4.7 1.2 6.5 3M2 9c1.3-1.2 2.7-2.2 4.2-2.9M10 5c4.5-.5 8.8 1 12 4M8.5 16c2-1.7 5-1.7 7 0M12 19.5v0',
  back: 'M14.5 6l-6 6l6 6',
  plus: 'M12 5v14M5 12h14',
  minus: 'M5 12h14',
  more: 'M11.5 5.5h1v1h-1zM11.5 11.5h1v1h-1zM11.5 17.5h1v1h-1z',
  search: 'M4 10.5a6.5 6.5 0 0 0 13 0a6.5 6.5 0 0 0-13 0M15.5 15.5L20 20',
  grip: 'M9 6v0M15 6v0M9 12v0M15 12v0M9 18v0M15 18v0',
  music:
    'M9 17.5V5.5l10.500-2v12M3.5 17.5a2.75 2.75 0 0 0 5.5 0a2.75 2.75 0 0 0-5.5 0M14 15.500a2.75 2.75 0 0 0 5.5 0a2.75 2.75 0 0 0-5.5 0',
} as const

/**
 * Follows the keys of `lines`: a new path there extends this type, and removing or renaming one
 * makes the callers that still use it fail to compile. That is why `icon` looks up the path
 * without a fallback. The check exists only at compile time, so a name that comes from data must
 * be narrowed to this type first.
 */
export type IconName = keyof typeof lines

/** A decorative icon in the current text colour. It needs a text or a labelled button around it. */
export const icon = (name: IconName) => html`<svg class="icon" viewBox="0 0 24 24" aria-hidden="true"><path d=${lines[name]} /></svg>`
