/*
 * Gives students the path of a photo and draws the portrait when that path is requested. Nothing
 * is stored: the picture follows from the id alone, so a student keeps the same face.
 */
import type { Student } from '../world/types/studentTypes'

/** The path below the repository, with the double slash that the platform writes. Every fifth student has no photo. */
export const photoPathOf = ({ id }: Student) => (Number(id) % 5 ? `UserImages//${id}.svg` : '')

/** Serves a drawn portrait for each student. */
export default function studentPhotoAt(path: string): Response | undefined {
  // Matches a single slash, so the double one of `photoPathOf` must be merged before the path
  // arrives here. Ids divisible by 5 get a portrait too if asked for.
  const id = /^\/ZQ_RootRepository\/UserImages\/(\d+)\.svg$/.exec(path)?.[1]
  return id ? new Response(portrait(Number(id)), { headers: { 'Content-Type': 'image/svg+xml' } }) : undefined
}

/**
 * The lists have 7, 3 and 4 entries, which share no factor, so combinations repeat only after 84
 * consecutive ids.
 */
const BACKGROUNDS = ['#ffe3c2', '#d5ecff', '#dcf3d9', '#f7dcec', '#e6defb', '#fff3b8', '#d3f2ee']
const SKINS = ['#c98a5e', '#e0a878', '#a9704a']
const HAIR_STYLES = [
  '<circle cx="27" cy="56" r="9"/><circle cx="69" cy="56" r="9"/><ellipse cx="48" cy="41" rx="22" ry="23"/>',
  '<ellipse cx="48" cy="37" rx="20" ry="19"/>',
  '<path d="M26 44c0-34 44-34 44 0v20H26z"/>',
  '<ellipse cx="48" cy="36" rx="21" ry="17"/><path d="M38 22l14-9 2 10z"/>',
]

function portrait(id: number): string {
  // Id 501 takes background 4, skin 0 and hair style 1, counted from 0.
  const pick = (choices: readonly string[]) => choices[id % choices.length]
  return `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 96 96">
    <rect width="96" height="96" fill="${pick(BACKGROUNDS)}"/>
    <g fill="#2c1d1a">${pick(HAIR_STYLES)}</g>
    <path d="M16 96c2-16 14-24 32-24s30 8 32 24z" fill="#27427a"/>
    <path d="M36 72l12 14 12-14z" fill="#fff"/>
    <g fill="${pick(SKINS)}"><path d="M42 60h12v12l-6 6-6-6z"/><ellipse cx="48" cy="47" rx="17" ry="19"/></g>
    <g fill="#2c1d1a">
      <path d="M30 44c0-24 36-24 36 0-6-5-12-8-14-11-5 5-14 8-22 11z"/><circle cx="41" cy="48" r="2"/><circle cx="55" cy="48" r="2"/>
    </g>
    <path d="M42 56c3 4 9 4 12 0" fill="none" stroke="#7a2f24" stroke-width="2" stroke-linecap="round"/>
  </svg>`
}
