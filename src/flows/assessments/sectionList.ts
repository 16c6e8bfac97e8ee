import { store } from '../../base/store/store'
import { type Xml, xml } from '../../base/wire/xml'
import { busy } from '../../frame/lifecycle/busy'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { confirmLeaving } from '../../frame/navigation/unsavedInput'
import type { PaperStudent, Section, SectionList } from '../../ui/marks/paperStudents'
import { type Entry, isSet, requestLists } from './requestLists'

/**
 * Holds the section picker and the students of a pen-and-paper assessment. The students always belong to the section that
 * the picker shows.
 */
export function sectionList<Student extends PaperStudent>(fetchStudents: () => Promise<Student[]>, redraw: () => void) {
  let sections: readonly Section[] = []
  let section: Section | undefined
  let students: SectionList<Student>['students'] = 'loading'

  /** Fetches the students, and before them the sections unless one is chosen. A failure leaves no rows. */
  const load = () =>
    busy(async () => {
      try {
        if (!section) {
          sections = await callGetClassAndSectionsAPI()
          choose(sections.find(({ id }) => id === store.get('selectedSectionId')) ?? sections[0])
        }
        students = section ? await fetchStudents() : []
      } catch (failure) {
        students = 'unavailable'
        throw failure
      } finally {
        redraw()
      }
    })

  function choose(chosen: Section | undefined): void {
    section = chosen
    if (chosen) store.set('selectedSectionId', chosen.id)
  }

  async function onSectionChange(chosen: Section): Promise<void> {
    // Puts the picker back until the change is certain.
    redraw()
    if (chosen === section) return
    await requireNetwork()
    await confirmLeaving()
    choose(chosen)
    students = 'loading'
    redraw()
    await load()
  }

  return {
    load,
    students: () => (typeof students === 'string' ? [] : students),
    current: (): SectionList<Student> => ({ sections, section, students, chooseSection: onSectionChange, retry: load }),
  }
}

async function callGetClassAndSectionsAPI(): Promise<Section[]> {
  const teacher = xml`userId="${store.get('UserID')}" classId="${store.get('selectedClassId')}" organizationId="${store.get('organizationId')}"`
  const test = xml`yearId="${store.get('selectedAcademicYearId')}" assessmentId="${store.get('testId')}" subjectId="${store.get('selectedSubjectId')}"`
  const request = xml`<GetClassAndSections><GetClassAndSections ${teacher} ${test}/></GetClassAndSections>`
  const list = await requestLists('GetClassAndSectionsForScheduleTest', request)
  return list('classAndSections')
    .filter(entry => isSet(entry('isTestStarted')))
    .map(entry => ({ id: entry('sectionId'), name: entry('sectionName') }))
}

/** The attributes by which a request names the chosen assessment and section. */
export function sectionAttributes(): Xml {
  const test = xml`userId="${store.get('UserID')}" assessmentId="${store.get('testId')}" classId="${store.get('selectedClassId')}"`
  const course = xml`organizationId="${store.get('organizationId')}" subjectId="${store.get('selectedSubjectId')}"`
  return xml`${test} ${course} yearId="${store.get('selectedAcademicYearId')}" sectionId="${store.get('selectedSectionId')}"`
}

export const paperStudentOf = (entry: Entry): PaperStudent => ({
  scheduleUserId: entry('scheduleUserId'),
  name: `${entry('firstName')} ${entry('lastName')}`,
  classAndSection: `${entry('className')}-${entry('sectionName')}`,
  score: entry('obtainedScore').trim(),
  maximum: entry('maxScore'),
})

/** The platform takes the maximum without its fraction, also as the limit of marks by question. */
export const wholeMaximumOf = (entry: Entry) => Number.parseInt(entry('maxScore'), 10) || 0
