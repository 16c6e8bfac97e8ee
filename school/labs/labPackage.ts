/*
 * Assembles a lab activity as a metadata element plus the files that it points to. The activity's
 * title selects the texts, from which come the media, the pack's document and, if a student has
 * handed something in, that student's answers and record. Without `handedIn` the same path gives
 * the empty pack, with no answers and no grades.
 */
import { mediaFile } from '../packages/mediaFile'
import { pdfDocument } from '../packages/pdfDocument'
import { schoolTime } from '../platformTime'
import { classOfSection, planOf } from '../schedules/course'
import type { FoundEntry } from '../schedules/scheduleStore'
import { xml } from '../soap/xml'
import { chosenGrades } from '../submissions/reviewPackage'
import type { ActivityItem } from '../world/types/scheduleTypes'
import type { World } from '../world/world'
import type { ZipContent } from '../zips'
import { apparatusPicture } from './apparatusPictures'
import { hostileAnswers, hostileFiles } from './hostileAnswers'
import { type LabText, labTextOf } from './labTexts'
import { packDocument } from './packDocument'

/** The seventh student of "Which cup keeps tea warm?". */
const HOSTILE_ENTRY = '840307'

/**
 * Where the activity is used. The section and plan must exist in the world; without a chapter, the
 * topic id is '0'.
 */
interface Place {
  sectionId: string
  planId: string
  chapterId?: string
  /** Whose empty pack it is; a preview has nobody. */
  scheduleUserId?: string
}

/** Returns the `labactivityMeta` element and the files of a lab activity: the empty pack, or the copy that a student handed in. */
export async function labPackage(world: World, item: ActivityItem, place: Place, handedIn?: FoundEntry) {
  const { sectionId, planId, chapterId = '0' } = place
  const { assetId, title, maximum } = item
  const { schedule, entry } = handedIn ?? {}
  const schoolClass = classOfSection(world, sectionId)
  const plan = planOf(world, sectionId, planId)
  const text = labTextOf(item)
  const work = handedIn && studentWork(title, text, handedIn)
  // The entry that was handed in takes precedence over the id in `place`.
  const scheduleUserId = entry?.id ?? place.scheduleUserId
  // A preview has no schedule user, so its files go into folder "1", although its `scheduleuserid`
  // is 0.
  const folder = scheduleUserId ?? '1'

  // The student's files are spread last and would replace a pack file of the same name.
  const resources = Object.entries({ ...(await packMedia(title, text)), ...work?.files })
  const files: ZipContent = Object.fromEntries(resources.map(([name, data]) => [`${folder}/Resources/${name}`, data]))
  // The document lies beside the Resources folder, and `xmlfilepath` below has to name the same
  // place.
  files[`${folder}/answer.xml`] = packDocument({
    assetId,
    title,
    text,
    className: schoolClass.name,
    subjectName: plan.name,
    answers: work?.answers,
  })

  const [start, end] = [schoolTime(schedule?.start), schoolTime(schedule?.end)]
  // Both the outer and the inner element carry these attributes, so they are built once to stay
  // equal.
  const common = xml`assettypeid="24" assettypename="LabActivity" assetsubtypeid="61" classid="${schoolClass.id}" subjectid="${plan.subjectId}"
    startdate="${start}" enddate="${end}" starttime="${start}" endtime="${end}" scheduledetailid="${schedule?.id ?? 0}" scheduleuserid="${scheduleUserId ?? 0}"`
  const grades = entry ? chosenGrades(item, entry) : []
  const element = xml`
    <labactivityMeta assetid="${assetId}" assetname="${title}" assetdescription="" AssetSubTypeName="${item.typeName}" ${common}
      scheduleid="${schedule?.id ?? 0}" assetpath="" folderpath="" planclasid="${plan.id}" topicid="${chapterId}" subthemeid="0">
      <labactivity assignmentid="${assetId}" title="${title}" description="" assetref="${assetId}" ${common} classname="${schoolClass.name}"
        subjectname="${plan.name}" themeid="${chapterId}" themename="" order="1" marksallocated="${maximum}" parentid="0" modifieddate=""
        xmlfilepath="${folder}\\answer.xml"/>
      ${grades}
    </labactivityMeta>`
  return { element, files }
}

const labRecord = (heading: string, subheading: string, paragraphs: string[], answerLines: number) =>
  pdfDocument({ heading, subheading, colour: '#0f766e', paragraphs, answerLines })

/**
 * Every pack gets the blank record, the apparatus drawings and the poem. A picture or film is
 * added only if the text names one.
 */
async function packMedia(title: string, { apparatus, picture, film, question }: LabText): Promise<ZipContent> {
  const files: ZipContent = { 'record.pdf': labRecord(title, 'Lab record', ['What did you do?', 'What did you see?', question], 6) }
  for (const name of apparatus) files[`${name}.svg`] = apparatusPicture(name)
  for (const name of [picture, film, 'poem.mp3']) if (name) files[name] = await mediaFile(name)
  return files
}

/** Students take turns with the answers, and every fourth uploads nothing. */
function studentWork(title: string, text: LabText, { schedule, entry }: FoundEntry) {
  // Comes before the turn-taking, so this student's markup and scripts replace the usual answers
  // whatever the position.
  if (entry.id === HOSTILE_ENTRY) return { answers: hostileAnswers, files: hostileFiles }
  // `indexOf` compares by identity, so `entry` must be the very object in the schedule's list.
  const place = schedule.entries.indexOf(entry)
  const written = text.answers[place % text.answers.length] ?? ''
  // With three answers, the student at place 3 writes answer 0 and uploads nothing; the one at
  // place 4 writes answer 1 and uploads a record.
  if (place % 4 === 3) return { answers: { written }, files: {} }
  const file = { name: 'My lab record.pdf', url: 'My lab record.pdf' }
  // The PDF contains the first answer for every student, even where the written one differs.
  const record = labRecord(title, entry.student.name, [text.question, text.answers[0] ?? ''], 0)
  return { answers: { written, file }, files: { [file.url]: record } }
}
