/** An error that has already been shown to the teacher. It aborts the calling steps; handlers must not show it again. */
export class ShownFailure extends Error {
  override name = 'ShownFailure'
}

export const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error))
