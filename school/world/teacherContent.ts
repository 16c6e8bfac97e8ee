import type { Chapter } from './types/classTypes'
import type { Lesson } from './types/lessonTypes'
import type { Resource } from './types/resourceTypes'
import type { World } from './world'

/** Who made a piece of content that is not the school's: the teacher who asks for it, or a colleague. */
export type Creator = 'own' | 'shared'

const ofTeacher = (id: string, kind: Resource['kind'], title: string): Resource => ({ id, kind, title, isPreloaded: false })

/** The resources that teachers have added to a chapter. */
export const teacherResources = ({ id, title }: Chapter): Record<Creator, Resource[]> => ({
  own: [
    ofTeacher(`${id}9101`, 'worksheet', `${title}: my revision sheet`),
    // The word "Class" stands in the address, as in many on the web.
    {
      ...ofTeacher(`${id}9102`, 'link', `${title}: a page for home`),
      link: `https://demo.school/homework.html?level=Class%207&chapter=${id}`,
    },
  ],
  shared: [
    ofTeacher(`${id}9201`, 'picture', `${title}: blackboard summary`),
    ofTeacher(`${id}9202`, 'activity', `${title}: a game for the last ten minutes`),
  ],
})

/** The lesson plans that teachers have adapted from a chapter's own. */
export const teacherLessons = ({ id, title, lesson }: Chapter): Record<Creator, Lesson> => ({
  own: { ...lesson, status: undefined, id: `${id}9151`, title: `${title}: my revision lesson` },
  shared: { ...lesson, status: undefined, id: `${id}9251`, title: `${title}: working in groups` },
})

/** Who has shared content with this teacher; nobody for the teacher's own. */
export function sharerOf({ teachers, organisation }: World, userId: string, creator: Creator) {
  const colleague = creator === 'shared' ? teachers.find(({ id }) => id !== userId) : undefined
  return colleague ? { name: `${colleague.firstName} ${colleague.lastName}`, schoolName: organisation.name } : { name: '', schoolName: '' }
}
