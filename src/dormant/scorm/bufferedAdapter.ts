/** Stores one element; see `localCourseStore`. */
type CommitElement = (element: string, value: string) => unknown

const INVALID_ARGUMENT = '201'
const NOT_INITIALISED = '301'

/** A SCORM 1.2 run-time for a page that keeps progress per course. It buffers what is set until a commit, and answers no element. */
export class API {
  readonly #commitElement: CommitElement
  /**
   * A map holds one value per element and keeps the order in which elements were first set, which
   * is the order of writing.
   */
  readonly #hashtable = new Map<string, string>()
  #isInitialised = false
  #isFinished = false
  /**
   * Changes only when a call is refused; a later success leaves it as it is.
   */
  #lastError = '0'

  constructor(commitElement: CommitElement) {
    this.#commitElement = commitElement
  }

  LMSInitialize(argument = ''): string {
    // The argument matters only for the first initialisation; once that has succeeded, repeated
    // calls return "true" whatever they pass.
    if (!this.#isInitialised && argument) return this.#refuse(INVALID_ARGUMENT)
    this.#isInitialised = true
    return 'true'
  }

  LMSGetValue(_element: string): string {
    return ''
  }

  LMSSetValue(element: string, value: string): string {
    if (!this.#isInitialised) return this.#refuse(NOT_INITIALISED)
    this.#hashtable.set(element, value)
    return 'true'
  }

  LMSCommit(argument = ''): string {
    // Checked before the initialisation, so a commit with an argument reports 201 even when 301
    // would apply too.
    if (argument) return this.#refuse(INVALID_ARGUMENT)
    if (!this.#isInitialised) return this.#refuse(NOT_INITIALISED)
    // After the finish a commit still answers "true" but writes nothing.
    if (!this.#isFinished) this.#writeBuffer()
    return 'true'
  }

  LMSFinish(): string {
    this.#isFinished = true
    this.#writeBuffer()
    this.#hashtable.clear()
    return 'true'
  }

  LMSGetLastError(): string {
    return this.#lastError
  }

  #writeBuffer(): void {
    // Results are not awaited: "true" from a commit means that the elements were handed over, not
    // that they are stored.
    for (const [element, value] of this.#hashtable) this.#commitElement(element, value)
  }

  #refuse(errorCode: string): string {
    this.#lastError = errorCode
    return 'false'
  }
}
