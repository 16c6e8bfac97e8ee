/*
 * Draws the morning scene on the way to school, with a house that other pictures use too. House,
 * trees and children all stand on y = 150, which is also the lower edge of the view box; the
 * picture is aligned to that edge, so they keep their footing when the container has other
 * proportions.
 */
import { svg } from 'lit-html'
import { DARK, SUN } from './people'

/** Stands on the line y = 150, from x = 88 to 264. */
export const schoolHouse = svg`
  <path d="M96 150V88h160v62zM152 90V58l24-20 24 20v32z" fill="#fff" />
  <path d="M88 90l12-16h52v16zM200 90V74h52l12 16zM144 62l32-30 32 30z" fill="var(--accent)" />
  <path d="M176 62c-7 0-10 5-10 11v6l-3 5h26l-3-5v-6c0-6-3-11-10-11zM173 85a3 3 0 0 0 6 0z" fill=${SUN} />
  <path d="M164 150v-28a12 12 0 0 1 24 0v28z" fill="var(--accent)" />
  <path d="M108 102h12v16h-12zM130 102h12v16h-12zM210 102h12v16h-12zM232 102h12v16h-12z" fill="var(--accent-mid)" />`

/**
 * Drawn around the point between the feet, so x alone places a child and heights are negative: the
 * head at -41 ends up at y = 109. The hair path uses the same coordinates.
 */
const child = (x: number, bag: string, hair: string) => svg`
  <g transform="translate(${x} 150)">
    <path d="M-4 0v-11M4 0v-11" stroke=${DARK} stroke-width="4" stroke-linecap="round" />
    <rect x="2" y="-31" width="12" height="17" rx="5" fill=${bag} />
    <path d="M-8-10c0-16 2-24 8-24s8 8 8 24z" fill="#fff" />
    <path d="M-9-8l2-10H7l2 10z" fill="var(--accent)" />
    <circle cy="-41" r="8" fill="#b97a56" />
    <path d=${hair} fill=${DARK} />
  </g>`

/**
 * The trunk runs from the ground up to the centre of the crown, which is painted over its top.
 * With y = 88 and a radius of 25 the crown reaches from 63 to 113.
 */
const tree = (x: number, y: number, radius: number) => svg`
  <path d="M${x} 150V${y}" stroke=${DARK} stroke-width="4" />
  <circle cx=${x} cy=${y} r=${radius} fill="var(--accent-mid)" />`

/** Children walking to school. Hills and ground extend beyond the view box to fill the container. */
export const morning = svg`
  <svg class="picture" viewBox="56 -10 290 160" preserveAspectRatio="xMidYMax" aria-hidden="true">
    <circle cx="270" cy="76" r="72" fill=${SUN} opacity=".35" />
    <circle cx="270" cy="76" r="50" fill=${SUN} />
    <path d="M-999 999V130c400-50 800 10 1000-12s90-28 128-12c60 24 96-14 152-14 52 0 84 22 120 34 60 20 500-60 900 0v873z" fill="var(--accent-pale)" />
    ${tree(68, 88, 25)}
    ${schoolHouse}
    ${tree(334, 106, 18)}
    ${child(280, SUN, 'M-8-40c-1-7 3-10 8-10s9 3 8 10c-4-1-7-2-9-4-2 2-4 3-7 4z')}
    ${child(306, 'var(--accent-mid)', 'M8-39c2-8-3-11-8-11s-9 3-8 9c4 0 6-1 8-3 1 2 2 4 4 5l3 11 5-1z')}
  </svg>`
