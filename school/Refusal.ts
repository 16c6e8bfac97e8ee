/** A rejected request. The message names elements and attributes but no values, which could be passwords. */
export class Refusal extends Error {
  override name = 'Refusal'
}
