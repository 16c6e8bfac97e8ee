/*
 * Builds and sends the three requests for a plan's pre-packaged content: metadata, lesson plans
 * and tests. They share the attributes that name user, class and plan, and return what the web
 * service call gives, which the importers pass on to be unpacked. For lesson plans and tests the
 * importers add the options from storedByDevice, so that the device does the storing.
 */
import { STORE_CONTENT_SET_IN_NATIVE } from '../../../base/codes/downloadStates'
import { PREPACKAGE_DATA_WEB_SERVICE_LESSONPLAN_METHOD } from '../../../base/codes/serverMethods'
import { store } from '../../../base/store/store'
import { xml } from '../../../base/wire/xml'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'

/** A subject plan of a class. */
export interface ClassPlan {
  classId: string
  /**
   * Comes from SubjectID in LicenseTracking and is matched with it again when the plan is marked.
   */
  planClassId: string
}

const isPreprepackagedMetaData = 2

/** Tells the device to store the package's lesson plans (".json") or tests (".xml") as standard content. */
export const storedByDevice = (extension: '.json' | '.xml') => ({
  requestKey: ['', STORE_CONTENT_SET_IN_NATIVE, isPreprepackagedMetaData, 'standard', extension],
  isPreloaded: true,
})

/**
 * User id and school code are read from the store when a request is built, so the user must be
 * known by then.
 */
const planAttributes = ({ classId, planClassId }: ClassPlan) =>
  xml`userId="${store.get('UserID')}" classId="${classId}" planClassId="${planClassId}"`

export function requestPlanMetadata(plan: ClassPlan) {
  const asked = xml`<PrePackagedMetadata ${planAttributes(plan)} schoolCode="${store.get('Schoolcode')}"/>`
  return sendGeneralWebServiceRequest(xml`<PrePackagedMetadatas>${asked}</PrePackagedMetadatas>`, { isZipRequired: 0 })
}

/**
 * The one request of the three that names its own service method and asks for a zip.
 */
export function requestLessonPlanMetadata(plan: ClassPlan) {
  const asked = xml`<PrePackagedLessonPlanMetadata ${planAttributes(plan)} schoolCode="${store.get('Schoolcode')}"/>`
  return sendGeneralWebServiceRequest(xml`<PrePackagedLessonPlanMetadatas>${asked}</PrePackagedLessonPlanMetadatas>`, {
    method: PREPACKAGE_DATA_WEB_SERVICE_LESSONPLAN_METHOD,
    isZipRequired: 1,
  })
}

/**
 * Unlike the other two, it sends no school code.
 */
export const requestTestMetadata = (plan: ClassPlan) =>
  sendGeneralWebServiceRequest(
    xml`<PrePackagedTestMetadatas><PrePackagedTestMetadata ${planAttributes(plan)}/></PrePackagedTestMetadatas>`,
    { isZipRequired: 0 },
  )
