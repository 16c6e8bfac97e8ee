/** A criterion by which work is graded. */
export interface Rubric {
  id: string
  name: string
  /** Only observations show categories. */
  category: { id: string; name: string }
  /** Best first. */
  grades: readonly { id: string; name: string; description: string }[]
}
