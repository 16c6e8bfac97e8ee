/**
 * A failure that the teacher has already been told of. It ends the chain of steps that wait for it; whoever meets it
 * shows nothing more.
 */
export class ShownFailure extends Error {
  override name = 'ShownFailure'
}
