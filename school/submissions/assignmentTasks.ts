import { pdfDocument } from '../packages/pdfDocument'
import type { Activity } from '../world/types/activityTypes'
import type { PackedFile } from './packedFiles'

export interface Task {
  id: string
  /** "0" for the assignment's own entry. */
  parentId: string
  title: string
  description: string
  references: readonly PackedFile[]
}

/** Returns the assignment's own entry, followed by its tasks. Project work has a second one. */
export function tasksOf({
  assetId,
  title,
  description,
  typeName,
}: Pick<Activity, 'assetId' | 'title' | 'description' | 'typeName'>): Task[] {
  const sheet = pdfDocument({ heading: title, subheading: typeName, colour: '#1e3a8a', paragraphs: [description], answerLines: 12 })
  const references = [
    { name: 'Task sheet.pdf', data: sheet },
    { name: 'Dictionary', path: 'https://demo.school/documents/dictionary/english.html' },
  ]
  const tasks = [{ title, description, references }]
  if (typeName === 'Project Work') tasks.push({ title: 'Looking back', description: 'What would you do differently?', references: [] })
  return [
    { id: assetId, parentId: '0', title, description, references },
    ...tasks.map((task, index) => ({ ...task, id: `${assetId}${index + 1}`, parentId: assetId })),
  ]
}
