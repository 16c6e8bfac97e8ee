/** A request that the school does not take. Its message names elements and attributes, never a value: that could be a password. */
export class Refusal extends Error {
  override name = 'Refusal'
}
