import { groupBy } from '../../../base/collections/groupBy'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectListedResources } from '../../../flows/contentLists/listedResources'

/** The resources of a chapter by one creator, the first of each asset code. E-books and workbooks ("RAB002") belong to the books list. */
export async function resourcesOfChapter(planId: string, topicId: string, createdBy: string) {
  const ofCreator =
    createdBy === 'standard'
      ? sql`CreatedBy in ('standard', '') and TransactionType is not 'D'`
      : sql`CreatedBy = ${createdBy} and UserId = ${store.get('UserID')}`
  const resources = await selectListedResources(sql`
    PlanClassId = ${planId} and TopicId = ${topicId} and IsShared = '1' and IsDisplay = 1 and ${ofCreator}
    and WorkBookType is not ${store.get('LearningResourceWorkBookType') || 'Ebook'} and AssetSubTypeCode is not 'RAB002'`)
  return [...groupBy(resources, ({ assetCode }) => assetCode).values()].flatMap(ofCode => ofCode.slice(0, 1))
}
