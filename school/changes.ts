// Changes that somebody else makes at the school while the teacher's device is looking away: a colleague, an editor, the office.
import type { School } from './handler'
import { Refusal } from './Refusal'
import { identifyVisitor } from './visitors'

/** One kind of change. Its file in `changes/` gives it its name; `details` is what else was posted, still unchecked. */
export type Change = (school: School, details: Readonly<Record<string, unknown>>) => void

const changes = import.meta.glob<Change>('./*.ts', { base: './changes', eager: true, import: 'default' })

/** Applies the posted change for its sender alone, such as `{"change":"marks","scheduleUserId":"820203","marks":3}`. */
export async function applyChange(request: Request, school: School): Promise<Response> {
  const { change: name, ...details } = Object(await request.json().catch(() => undefined))
  const apply = changes[`./${name}.ts`]
  if (!apply) return new Response('Send one of the changes that school/README.md lists', { status: 400 })
  try {
    apply(school, details)
  } catch (error) {
    if (error instanceof Refusal) return new Response(error.message, { status: 400 })
    throw error
  }
  return identifyVisitor(request).response
}
