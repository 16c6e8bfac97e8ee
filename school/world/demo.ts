import { activities, assignmentTypes } from './activities'
import { assessmentSeeds } from './assessmentSeeds'
import { assessmentsFor } from './assessments'
import { classes } from './classes'
import { learningTools } from './learningTools'
import { meetings } from './meetings'
import { notifications } from './notifications'
import { oddTests } from './questions/oddTests'
import { quizzes } from './quizzes'
import { rosters } from './rosters'
import { scheduledTests } from './scheduledTests'
import { scheduleSeeds } from './scheduleSeeds'
import { teachers } from './teachers'
import type { World } from './world'

/** The demo data: small, but with an example of every special case. */
export const demoWorld: World = {
  organisation: {
    id: '7',
    code: 'DEMO',
    name: 'Banyan Tree School',
    contact: { address: "12, Potter's Lane, Mysuru 570001", email: 'help@demo.school', phone: '+91 821 000 0000' },
  },
  settings: {
    areTermsRequired: true,
    termsAddress: 'https://demo.school/terms.html',
    appVersion: '1.0.0',
    appVersionCodes: { android: '64', ios: '64' },
    isUpdateMandatory: false,
    isPasswordChangeRequired: true,
    arePreloadedResourcesUsed: true,
    isUsageTracked: true,
  },
  securityQuestions: [
    "What was your first teacher's name?",
    'In which town did you learn to ride a bicycle?',
    'आपका पसंदीदा त्योहार कौन सा है?',
  ],
  teachers,
  classes,
  rosters,
  activities,
  assignmentTypes,
  assessments: assessmentsFor(classes),
  quizzes,
  scheduleSeeds: [...scheduleSeeds, ...assessmentSeeds],
  notifications,
  meetings,
  learningTools,
  extraTests: [...oddTests, ...Object.values(scheduledTests)],
}
