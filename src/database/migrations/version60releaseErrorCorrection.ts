import { downloadAgain } from './downloadAgain'
import type { Migration } from './migration'

/** The content of the youngest was incomplete. */
export const version60releaseErrorCorrection: Migration = {
  below: 61,
  resets: downloadAgain('Pre-Primary', 'Pre-KG'),
}
