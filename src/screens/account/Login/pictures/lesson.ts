/*
 * Draws a tablet with a film and three stages, back to front: sun, hill, tablet, screen and then
 * what is on it.
 */
import { svg } from 'lit-html'
import { SUN } from './people'

/**
 * One row: a dot and a line starting at x = 130. A width of 84 ends at 214, plus 4 for the round
 * cap, which stays within the screen's right edge at 234.
 */
const stage = (y: number, colour: string, width: number) => svg`
  <circle cx="112" cy=${y} r="8" fill=${colour} />
  <path d="M130 ${y}h${width}" stroke="var(--accent-pale)" stroke-width="8" stroke-linecap="round" />`

/** A lesson on a tablet: the film on top, its stages below. */
export const lesson = svg`
  <svg class="picture" viewBox="0 0 320 228" aria-hidden="true">
    <circle cx="236" cy="84" r="72" fill=${SUN} opacity=".35" />
    <circle cx="236" cy="84" r="50" fill=${SUN} />
    <path d="M0 228c24-42 86-56 160-56s136 14 160 56z" fill="var(--accent-pale)" />
    <rect x="76" y="20" width="168" height="208" rx="16" fill="var(--accent)" />
    <rect x="86" y="30" width="148" height="188" rx="8" fill="#fff" />
    <path d="M86 38a8 8 0 0 1 8-8h132a8 8 0 0 1 8 8v78H86z" fill="var(--accent-mid)" />
    <circle cx="160" cy="73" r="22" fill="#fff" />
    <path d="M154 62l18 11-18 11z" fill="var(--accent)" />
    ${stage(140, 'var(--accent)', 84)}
    ${stage(168, SUN, 64)}
    ${stage(196, 'var(--accent-pale)', 76)}
  </svg>`
