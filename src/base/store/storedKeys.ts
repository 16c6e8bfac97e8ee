import type { AccountKeys } from './keys/accountKeys'
import type { AssignKeys } from './keys/assignKeys'
import type { BookKeys } from './keys/bookKeys'
import type { CatalogueKeys } from './keys/catalogueKeys'
import type { ClassKeys } from './keys/classKeys'
import type { ContentListKeys } from './keys/contentListKeys'
import type { CumulativeKeys } from './keys/cumulativeKeys'
import type { DashboardKeys } from './keys/dashboardKeys'
import type { EvaluationKeys } from './keys/evaluationKeys'
import type { FrameKeys } from './keys/frameKeys'
import type { LiveClassKeys } from './keys/liveClassKeys'
import type { NavigationKeys } from './keys/navigationKeys'
import type { NotificationKeys } from './keys/notificationKeys'
import type { PracticeKeys } from './keys/practiceKeys'
import type { PreviewKeys } from './keys/previewKeys'
import type { QuizKeys } from './keys/quizKeys'
import type { ResourceKeys } from './keys/resourceKeys'
import type { ReviewKeys } from './keys/reviewKeys'
import type { SettingsKeys } from './keys/settingsKeys'
import type { TestKeys } from './keys/testKeys'
import type { TimetableKeys } from './keys/timetableKeys'
import type { WorkKeys } from './keys/workKeys'

/** Every key of the store. Each area declares the keys that it writes, with their meaning, in `keys/`. All values are strings. */
export interface StoredKeys
  extends AccountKeys,
    BookKeys,
    AssignKeys,
    CatalogueKeys,
    ClassKeys,
    ContentListKeys,
    CumulativeKeys,
    DashboardKeys,
    EvaluationKeys,
    FrameKeys,
    LiveClassKeys,
    NavigationKeys,
    NotificationKeys,
    PracticeKeys,
    PreviewKeys,
    QuizKeys,
    ResourceKeys,
    ReviewKeys,
    SettingsKeys,
    TimetableKeys,
    WorkKeys,
    TestKeys {}
