import type { StageRecord } from '../../../flows/lessons/lessonMetadata'

export interface Stage extends StageRecord {
  title: string
}

interface SchoolClass {
  classType: string
  className: string
}

/** These class types number their stages instead of naming them. */
const positionLabels: Partial<Record<string, string>> = { 'Pre-KG': 'Day', 'Higher Secondary': 'Period' }

const titles: Partial<Record<string, string>> = {
  E0011: 'Warm Up',
  E0012: 'Procedure',
  E0015: 'Wrap Up',
  E0016: 'Homework',
  E0017: 'Resources Required For Next session',
}

/** Returns the title of a stage code, or the empty text for an unknown one. */
const getMetaDataName = (code: string, className: string) =>
  code === 'E0016' && ['I', 'II'].includes(className) ? 'Fun At Home' : (titles[code] ?? '')

/** Returns one stage per code, at the place of the first and with the content of the last. */
export const distinctStages = (records: readonly StageRecord[]) => [...new Map(records.map(record => [record.code, record])).values()]

/** Gives the stages their titles, and leaves out those that have none. */
export function titledStages(records: readonly StageRecord[], { classType, className }: SchoolClass): Stage[] {
  const label = positionLabels[classType]
  return records
    .map((record, index) => ({ ...record, title: label ? `${label} ${index + 1}` : getMetaDataName(record.code, className) }))
    .filter(({ title }) => title)
}
