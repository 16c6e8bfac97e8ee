/*
 * Turns a listed resource into the data of its card. The kind of resource decides the icon, the
 * caption and whether a download state appears, and the caller decides whether the sharer is
 * named.
 */
import { html } from 'lit-html'
import { fileAddress } from '../../../base/files/devicePath'
import { getResourceIconName, resourceTypeOf } from '../../../base/files/fileLabels'
import { isDownloaded, type ListedResource } from '../../../flows/contentLists/listedResources'
import { isAugmentedReality } from '../../../flows/resources/augmentedReality'
import { fullPathOf } from '../../../flows/resources/repository'
import type { ResourceCard } from '../../../ui/resources/resourceCard'
import { resourceIcon } from '../../../ui/resources/resourceIcons'
import { sharedByAction } from '../../../ui/resources/sharedBy'

interface CardOptions {
  showsSharer: boolean
  open(): unknown
}

export const learningResourceCard = (resource: ListedResource, { showsSharer, open }: CardOptions): ResourceCard => ({
  title: resource.title,
  // Augmented reality downloads by itself and shows no state.
  download: isAugmentedReality(resource) ? undefined : resource.download,
  actions: showsSharer ? [sharedByAction(resource.sharer)] : [],
  open,
  ...lookOf(resource),
})

/**
 * The order of the checks matters: a resource of type "3D" gets the 3D icon even if it also counts
 * as augmented reality. Only the augmented reality look has a picture and no caption. A path
 * without a known type falls back to the "Other" icon.
 */
function lookOf(resource: ListedResource): Pick<ResourceCard, 'caption' | 'icon' | 'picture'> {
  const caption = 'Activity Name'
  if (resource.workBookType === '3D') return { caption, icon: 'images/3D.png' }
  if (isAugmentedReality(resource)) return { icon: 'images/ar_icon.PNG', picture: thumbnail(resource) }
  const type = resourceTypeOf(resource.path)
  return { caption, icon: type ? getResourceIconName(type) : 'images/Other.png' }
}

/**
 * The resource's own file serves as the picture only if it is both preloaded and downloaded;
 * otherwise a default stands in.
 */
const thumbnail = (resource: ListedResource) =>
  resource.isPreloaded && isDownloaded(resource)
    ? html`<img alt="" src=${fileAddress(fullPathOf(resource.path))} />`
    : resourceIcon('images/default_AR.png')
