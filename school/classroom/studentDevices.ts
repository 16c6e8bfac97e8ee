import type { School } from '../handler'
import { visitorRecord } from '../records'
import type { World } from '../world/world'

export interface StudentDevice {
  id: string
  /** The place in the section's register, from 0. */
  place: number
  sectionId: string
}

const allDevices = ({ rosters }: World): StudentDevice[] =>
  rosters.flatMap(({ sectionId, students }) => students.map(({ id }, place) => ({ id, place, sectionId })))

/** The ids of the students who are online. At first every eighth student of a section is absent. */
const onlineIds = visitorRecord(
  'onlineStudents',
  world => new Set(allDevices(world).flatMap(({ id, place }) => (place % 8 === 7 ? [] : [id]))),
)

export const isOnline = (school: School, { id }: StudentDevice) => onlineIds(school).has(id)

export const onlineDevices = (school: School, sectionId: string | undefined) =>
  allDevices(school.world).filter(device => device.sectionId === sectionId && isOnline(school, device))

/** Puts exactly these students online, and returns the devices that joined or left. */
export function setOnline(school: School, ids: readonly string[]): StudentDevice[] {
  const online = onlineIds(school)
  const changed = allDevices(school.world).filter(({ id }) => online.has(id) !== ids.includes(id))
  for (const { id } of changed) if (!online.delete(id)) online.add(id)
  return changed
}

/** Returns the id of the section that a channel names. Senders write "VII-A", "VII A" or "VIIA". */
export function sectionOfChannel({ classes }: World, channel: unknown): string | undefined {
  const compact = (name: string) => name.replace(/[\s-]/g, '')
  const sections = classes.flatMap(({ name, sections }) => sections.map(section => ({ id: section.id, name: name + section.name })))
  return sections.find(({ name }) => compact(name) === compact(String(channel)))?.id
}
