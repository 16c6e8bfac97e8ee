import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { type ListedResource, selectListedResources } from '../../../flows/contentLists/listedResources'

/** Whose books are listed: a chapter's, a subject's for the whole year, or those of a subject in a pre-primary theme. */
export type Shelf = 'chapter' | 'subject' | 'theme'

const subTypeCodes: Record<Shelf, readonly string[]> = {
  chapter: ['AS001', 'RAB002', 'AS071'],
  subject: ['AS001'],
  theme: ['AS001'],
}

interface Selection {
  shelf: Shelf
  planId: string
  topicId: string
  createdBy: string
}

/** Each scheduled row has a card. The unscheduled rows of one asset share a card, which shows the last of them. */
export async function selectBooks({ shelf, planId, topicId, createdBy }: Selection): Promise<ListedResource[]> {
  const books = await selectListedResources(sql`
    UserId = ${store.get('UserID')} and PlanClassId = ${planId} and TopicId = ${shelf === 'subject' ? '' : topicId}
    and IsShared = '1' and IsDisplay = 1 and CreatedBy = ${createdBy} and TransactionType is not 'D'
    and (AssetSubTypeCode in (${subTypeCodes[shelf]}) or WorkBookType = ${store.get('LearningResourceWorkBookType') || 'Ebook'})`)
  return [...new Map(books.map(book => [Number(book.scheduleUserId) > 0 ? book : book.assetId, book])).values()]
}
