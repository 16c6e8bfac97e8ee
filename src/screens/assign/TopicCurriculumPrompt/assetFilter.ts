/*
 * Decides which assets the list shows: both tabs and the search have to let an asset through.
 */
import type { CatalogueKeys } from '../../../base/store/keys/catalogueKeys'
import { matchesSearch } from '../../../ui/forms/searchField'
import type { Asset } from './TopicCurriculumPrompt.data'

export interface AssetFilter {
  assigned: CatalogueKeys['assetAssignedType']
  creator: CatalogueKeys['createdByClassName']
  search: string
}

/** Empty for an asset without schedules. */
export const assignedLabel = ({ scheduleCount }: Asset) => (scheduleCount ? `Assigned ${scheduleCount}` : '')

/**
 * The label is searched along with the name: an asset "Zero" with two schedules is matched as
 * "Zero Assigned 2", so "sign" finds it.
 */
export const passesFilter = (asset: Asset, { assigned, creator, search }: AssetFilter) =>
  (assigned === 'all' || assigned === (asset.scheduleCount ? '.assignedTopic' : '.unAssignedTopic')) &&
  (creator === 'all' || creator === asset.createdBy) &&
  matchesSearch(`${asset.name} ${assignedLabel(asset)}`, search)
