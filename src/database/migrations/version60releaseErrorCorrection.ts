import { downloadAgain } from './downloadAgain'
import type { Migration } from './migration'

/** Downloads pre-primary content again, which was incomplete in version 60. */
export const version60releaseErrorCorrection: Migration = {
  below: 61,
  resets: downloadAgain('Pre-Primary', 'Pre-KG'),
}
