import { classes } from './classes'
import type { World } from './world'

/** The demo school: small enough to know by heart, with everything in it that is unusual. */
export const demoWorld: World = {
  settings: {
    areTermsRequired: false,
    termsAddress: 'https://demo.school/terms.html',
    appVersion: '1.0.0',
    appVersionCodes: { android: '63', ios: '63' },
    isUpdateMandatory: false,
    isPasswordChangeRequired: false,
    arePreloadedResourcesUsed: false,
    isUsageTracked: true,
  },
  securityQuestions: [
    "What was your first teacher's name?",
    'In which town did you learn to ride a bicycle?',
    'आपका पसंदीदा त्योहार कौन सा है?',
  ],
  teachers: [
    {
      id: '501',
      loginName: 'teacher',
      password: 'teacher',
      firstName: 'Meera',
      lastName: "D'Costa",
      hasAcceptedTerms: false,
      classTeacherOf: 'VII-A',
    },
    { id: '502', loginName: 'colleague', password: 'colleague', firstName: 'आरव', lastName: 'जोशी', hasAcceptedTerms: true },
  ],
  classes,
}
