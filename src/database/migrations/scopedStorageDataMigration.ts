import { sql } from '../../base/sql/sql'
import { ExecArrOfQrys } from '../access'

/** Rewrites stored paths to the new folder, including image paths inside questions. */
export const scopedStorageDataMigration = (oldFolder: string, newFolder: string): Promise<void> =>
  ExecArrOfQrys([
    sql`update UserDetails set OrgLogoPath = replace(OrgLogoPath, ${oldFolder}, ${newFolder}),
      UserImagePath = replace(UserImagePath, ${oldFolder}, ${newFolder})`,
    sql`update Questions set QuestionText = replace(QuestionText, ${oldFolder}, ${newFolder})`,
    sql`update QuestionChoices set ChoiceText = replace(ChoiceText, ${oldFolder}, ${newFolder}),
      Feedback = replace(Feedback, ${oldFolder}, ${newFolder})`,
  ])
