import {
  DIGITAL_ASSETS,
  DIGITAL_CLASS_WORK,
  DIGITAL_FIELD_WORK,
  DIGITAL_HOMEWORK,
  DIGITAL_LAB_ACTIVITY,
  DIGITAL_LEARNING_PLAN,
  DIGITAL_NEWS_MAKER,
  DIGITAL_OFFLINE_ACTIVITY,
  DIGITAL_OFFLINE_ASSIGNMENT,
  DIGITAL_ONLINE_ASSIGNMENT,
  DIGITAL_PROJECT_WORK,
  DIGITAL_TEST,
  DIGITAL_WORK_SHEET,
} from '../../base/codes/contentKinds'

const typesOf = {
  learningResource: [DIGITAL_ASSETS],
  test: [DIGITAL_TEST],
  activity: [
    DIGITAL_HOMEWORK,
    DIGITAL_OFFLINE_ASSIGNMENT,
    DIGITAL_ONLINE_ASSIGNMENT,
    DIGITAL_WORK_SHEET,
    DIGITAL_FIELD_WORK,
    DIGITAL_PROJECT_WORK,
    DIGITAL_CLASS_WORK,
    DIGITAL_LEARNING_PLAN,
    DIGITAL_NEWS_MAKER,
  ],
  offlineActivity: [DIGITAL_OFFLINE_ACTIVITY],
  labActivity: [DIGITAL_LAB_ACTIVITY],
}

export type ResourceKind = keyof typeof typesOf

const kinds = Object.keys(typesOf) as ResourceKind[]

/** Returns the kind of a lesson's resource by its `resType`, or undefined for an unknown type. */
export const resourceKindOf = (resType: string) => kinds.find(kind => typesOf[kind].includes(resType))

/** Returns the type that a row is treated as: an observation is an offline activity, whatever its `resType`. */
export const effectiveType = (resType: string, assetTypeName: string) =>
  assetTypeName === 'Observation' ? DIGITAL_OFFLINE_ACTIVITY : resType
