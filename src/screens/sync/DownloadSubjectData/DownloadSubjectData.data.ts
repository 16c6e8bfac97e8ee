import { sql } from '../../../base/sql/sql'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'

export interface SchoolClass {
  id: string
  name: string
  type: string
  /** The section that opens with the class: the first by name. */
  sectionId: string
  sectionName: string
  subjects: Subject[]
}

export interface Subject {
  planId: string
  name: string
  onDevice: OnDevice
}

export type OnDevice = 'nothing' | 'part' | 'all'

type SubjectRow = Omit<SchoolClass, 'subjects'> & Omit<Subject, 'name'> & { subjectName: string }

/** Returns the teacher's classes with each subject's download state: content, lesson plans and tests. */
export async function classesOf(userId: string): Promise<SchoolClass[]> {
  // Sections of a class share its subjects. Next to `min`, SQLite takes the other columns from the row that has the minimum.
  const rows = await selectRecords<SubjectRow>(sql`
    select Subject.ClassId as id, ClassName as name, classType as type,
      ClassSection.ClassSectionID as sectionId, min(ClassSectionName) as sectionName,
      planclasid as planId, subjectname as subjectName,
      case Content.Downloaded + ifnull(Lessons.Downloaded, 0) + ifnull(Tests.Downloaded, 0)
        when 0 then 'nothing' when 3 then 'all' else 'part' end as onDevice
    from Subject
    join ClassSection using (UserID, ClassSectionID)
    join LicenseTracking as Content on (Content.UserID, Content.ClassId, Content.SubjectID) = (Subject.UserID, Subject.ClassId, planclasid)
    left join PrepackgedLessonPlanDownload as Lessons on (Lessons.ClassId, Lessons.PlanClassId) = (Subject.ClassId, planclasid)
    left join PrepackgedTestDownload as Tests on (Tests.ClassId, Tests.PlanClassId) = (Subject.ClassId, planclasid)
    where Subject.UserID = ${userId} and Content.isUserTaged = 1
    group by Subject.ClassId, planclasid
    order by cast(Subject.ClassId as integer), sectionName, Subject.orderId`)
  const classes = new Map<string, SchoolClass>()
  for (const { planId, subjectName, onDevice, ...about } of rows) {
    const schoolClass = classes.get(about.id) ?? {
      ...about,
      name: ASCIIToString(about.name),
      sectionName: ASCIIToString(about.sectionName),
      subjects: [],
    }
    schoolClass.subjects.push({ planId, name: ASCIIToString(subjectName), onDevice })
    classes.set(about.id, schoolClass)
  }
  return [...classes.values()]
}

/** Derives a class's download state from those of its subjects. */
export function classOnDevice({ subjects }: SchoolClass): OnDevice {
  const [first = 'nothing', ...others] = new Set(subjects.map(subject => subject.onDevice))
  return others.length ? 'part' : first
}

/** Estimates the download time as a range: half a minute per subject, a little more for few subjects. */
export function estimatedMinutes(subjectCount: number): [from: number, to: number] {
  const seconds = 25 * subjectCount
  const minutes = Math.floor((seconds + 1500 / seconds) / 60)
  return [minutes, minutes + 1]
}
