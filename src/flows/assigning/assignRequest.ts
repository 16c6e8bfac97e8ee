import { store } from '../../base/store/store'
import { DATE_TIME_FRMT_WEBSRVC } from '../../base/time/dateFormats'
import { formatDate } from '../../base/time/dates'
import type { Reply } from '../../base/wire/reply'
import { xml } from '../../base/wire/xml'
import { sendGeneralWebServiceRequest } from '../../webservice/request'

interface Assign {
  /** "Test", "Assignment", "LabActivity", "Lesson" or "LearningResources"; for several assets one each, joined by commas. */
  type: string
  classSectionId: string
  subjectId: string
  topicId: string
  /** Joined by commas. */
  assetIds: string
  studentIds: readonly string[]
  /** In milliseconds. */
  start: number
  /** In milliseconds, or a text in the platform's pattern, which is sent as it is. */
  end: number | string
  /** Sent by the assign page and the live class. */
  plan?: { lessonPlanAssetId: string; planClassId: string; typeId: string }
  /** Sent by the assign page: "-1" for individual students, else the groups' ids joined by "|". */
  groupIds?: string
  /** Asks for a status alone, in place of a reply with the new schedules. */
  isDirect?: boolean
}

/** Asks the school to schedule work for students of one class section. */
export function sendAssign({ plan, groupIds, isDirect, ...work }: Assign): Promise<Reply> {
  const attributes = [
    xml`Type="${work.type}" UserId="${store.get('UserID')}" ClassSectionId="${work.classSectionId}" SubjectId="${work.subjectId}"`,
    xml` TopicId="${work.topicId}" AssignId="${work.assetIds}" StudentIds="${work.studentIds.join(',')}"`,
    xml` StartDate="${wireTime(work.start)}" EndDate="${typeof work.end === 'string' ? work.end : wireTime(work.end)}"`,
    plan && xml` lessonPlanAssetID="${plan.lessonPlanAssetId}" PlanClassId="${plan.planClassId}" ActivityPoolTypeID="${plan.typeId}"`,
    groupIds !== undefined && xml` GroupIds="${groupIds}" appCode="ZORV"`,
    isDirect && xml` isDirectSchedule="1"`,
  ].flatMap(part => part || [])
  const isZipRequired = groupIds === undefined ? undefined : 0
  return sendGeneralWebServiceRequest(xml`<Assign><Assign ${attributes}/></Assign>`, { isZipRequired })
}

/** Writes the start or end of a schedule in the platform's pattern, cut to the minute. */
export const wireTime = (instant: number) => formatDate(instant - (instant % 60_000), DATE_TIME_FRMT_WEBSRVC)
