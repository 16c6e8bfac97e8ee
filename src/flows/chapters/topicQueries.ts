import { name, type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { selectRecords } from '../../database/access'

export interface Titled {
  value: string
  title: string
}

export type TopicOrder = 'orderString' | 'orderId'

export const chaptersOf = (planId: string, order: TopicOrder) => topicsOf(planId, sql`ParentId = 0`, order)

export const conceptsOf = (planId: string, chapterId: string, order: TopicOrder) => topicsOf(planId, sql`ParentId = ${chapterId}`, order)

const topicsOf = (planId: string, parent: Sql, order: TopicOrder) =>
  selectTitled(sql`
    select TopicID as value, TopicTitle as title from Topic
    where ${ofPlan(planId)} and ${parent} and TransactionType is not 'D' order by ${name(order)}`)

const ofPlan = (planId: string) => sql`UserID = ${store.get('UserID')} and subjectid = ${planId}`

/** The subjects of the selected pre-primary section that have the selected theme, by plan id. */
export const subjectsOfTheme = () =>
  selectTitled(sql`
    select distinct planclasid as value, subjectname as title from Subject
    where ClassSectionID = ${store.get('ClassSectionId')} and classType = ${store.get('classType')}
      and planclasid in (select PlanClassId from Theme where ThemeName = ${store.get('ThemeName')})`)

/** The id of the chapter that a plan has for the selected theme. Its concepts carry the theme's id too. */
export async function topicOfTheme(planId: string): Promise<string | undefined> {
  const [topic] = await selectRecords<{ TopicID: string }>(sql`
    select TopicID from Topic
    where PlanClassId = ${planId} and ParentId = 0 and TransactionType is not 'D'
      and themeId = (select themeId from Theme where ThemeName = ${store.get('ThemeName')} and PlanClassId = ${planId})`)
  return topic?.TopicID
}

/** The plan whose chapter for the selected theme this is: the reverse of `topicOfTheme`. */
export async function planOfTopic(topicId: string): Promise<string | undefined> {
  const [topic] = await selectRecords<{ PlanClassId: number }>(sql`
    select PlanClassId from Topic join Theme using (PlanClassId, themeId)
    where TopicID = ${topicId} and ThemeName = ${store.get('ThemeName')}`)
  return topic && String(topic.PlanClassId)
}

async function selectTitled(statement: Sql): Promise<Titled[]> {
  const rows = await selectRecords<{ value: string; title: string | null }>(statement)
  return rows.map(({ value, title }) => ({ value, title: ASCIIToString(title) }))
}
