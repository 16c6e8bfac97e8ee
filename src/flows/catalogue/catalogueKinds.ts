// The kinds of work that a subject's catalogue lists, by the name that requests and the key `ScType` use.
import { type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'

export const catalogueKinds = {
  Test: { label: 'Test', reportKind: 'test', picture: 'images/Tests.png' },
  Assignment: { label: 'Assignment', reportKind: 'assignment', picture: 'images/Homeworks.png' },
  LabActivity: { label: 'Lab Activity', reportKind: 'labActivity', picture: 'images/LabActivities.png' },
  Lesson: { label: 'Lesson', reportKind: 'lesson', picture: 'images/LearningResources.png' },
} as const

/** Also the name of the kind's table of schedules. */
export type WorkType = keyof typeof catalogueKinds

export const isWorkType = (text: string): text is WorkType => Object.hasOwn(catalogueKinds, text)

export const workTypes = Object.keys(catalogueKinds).filter(isWorkType)

/** The table of a kind's assets, and its id and name columns. */
export const assetTable = <Type extends WorkType>(type: Type) =>
  ({ table: `${type}Asset`, id: `${type}AssetID`, title: `${type}AssetName` }) as const

/** A subject of a class section. `subjectId` is the subject's own id, not its plan's. */
export interface SectionSubject {
  classSectionId: string
  subjectId: string
}

/** The condition for the signed-in teacher's rows of that subject, in `Topic` and in the tables of assets and schedules. */
export const inSubject = ({ classSectionId, subjectId }: SectionSubject): Sql =>
  sql`UserID = ${store.get('UserID')} and ClassSectionID = ${classSectionId} and subjectid = ${subjectId}`
