import { delay } from '../../base/time/delay'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { downloadIfMissing } from '../resources/openResource'
import type { LearningResourceDetails } from '../resources/resourceDetails'

const PAUSE_MS = 1000

/**
 * Returns a function that queues downloads. They start one per second and then run side by side. The queue is dropped when
 * the network is lost or the page is left.
 */
export function downloadQueue(): (resources: readonly LearningResourceDetails[]) => void {
  const waiting = new Map<string, LearningResourceDetails>()

  async function callEachResourceDownload(): Promise<void> {
    try {
      // A map's iterator also visits the entries that are added meanwhile.
      for (const [assetId, resource] of waiting) {
        await requireNetwork()
        void downloadIfMissing(resource)
        await delay(PAUSE_MS)
        waiting.delete(assetId)
      }
    } finally {
      waiting.clear()
    }
  }

  return resources => {
    const isRunning = waiting.size > 0
    for (const resource of resources) waiting.set(resource.assetId, resource)
    if (!isRunning) void callEachResourceDownload()
  }
}
