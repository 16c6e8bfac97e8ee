export interface Organisation {
  id: string
  code: string
  name: string
  /** Where teachers find support. */
  contact: { address: string; email: string; phone: string }
}

/** What the platform tells the app about itself. */
export interface Settings {
  areTermsRequired: boolean
  termsAddress: string
  appVersion: string
  /** The newest published version; an older app offers to update itself. */
  appVersionCodes: { android: string; ios: string }
  isUpdateMandatory: boolean
  isPasswordChangeRequired: boolean
  arePreloadedResourcesUsed: boolean
  isUsageTracked: boolean
}
