/*
 * Sends the school's settings as the attributes of one inline element. Nothing from the request
 * affects them.
 */
import { handler } from '../../handler'
import { bit } from '../../numbers'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { exactly } from '../../soap/values'
import { xml } from '../../soap/xml'

const reads = child('getApplicationSetting', attributes({ role: exactly('teacher') }))

/**
 * Yes-or-no settings go out in two forms: most pass through `bit`, but usage tracking is written
 * as True or False. The version codes are JSON text within a single attribute, so a receiver has
 * to parse them separately.
 */
export default handler({ reads, isZipRequired: 0 }, (_, { world: { settings } }) =>
  inline(xml`
    <ApplicationSettings>
      <ApplicationSetting
        isTermsAndConditionsFeatureRequired="${bit(settings.areTermsRequired)}"
        mobileAppVersion="${settings.appVersion}"
        mobileAppVersionCode="${JSON.stringify(settings.appVersionCodes)}"
        isMobileAppUpdateMandatory="${bit(settings.isUpdateMandatory)}"
        isFirstTimePasswordChangeRequired="${bit(settings.isPasswordChangeRequired)}"
        isPreLoadedAssetsRequired="${bit(settings.arePreloadedResourcesUsed)}"
        isApplicationUsageTrackingRequired="${settings.isUsageTracked ? 'True' : 'False'}"
      />
    </ApplicationSettings>`),
)
