import { sql } from '../../base/sql/sql'
import { ExecArrOfQrys } from '../access'

/** Lets stored paths lead to the new folder, also those of pictures within questions. */
export const scopedStorageDataMigration = (oldFolder: string, newFolder: string): Promise<void> =>
  ExecArrOfQrys([
    sql`update UserDetails set OrgLogoPath = replace(OrgLogoPath, ${oldFolder}, ${newFolder}),
      UserImagePath = replace(UserImagePath, ${oldFolder}, ${newFolder})`,
    sql`update Questions set QuestionText = replace(QuestionText, ${oldFolder}, ${newFolder})`,
    sql`update QuestionChoices set ChoiceText = replace(ChoiceText, ${oldFolder}, ${newFolder}),
      Feedback = replace(Feedback, ${oldFolder}, ${newFolder})`,
  ])
