import { rowInsertion } from '../../src/base/sql/insertion'
import type { AppSteps } from './appSteps'

const assignment = { AssignmentId: '8202', UserID: '501' }

/** Marks and their upload. */
export const marksSteps = ({ page }: AppSteps) => ({
  /** Puts marks for the demo school's assignment 8202 on the device, by `ScheduleUserID`, as a save without network leaves them. */
  async haveWaiting(marks: Record<number, string>) {
    const statements = [
      rowInsertion('Assignment', {
        ...assignment,
        AssignmentName: 'Grandmother&#39;s recipe for twelve',
        ClassSectionID: '17901',
        subjectid: '1701100',
        SubmittedNoStuds: '6',
      }),
      ...Object.entries(marks).map(([id, MarksSecured]) =>
        rowInsertion('AssignmentReportUserDetails', {
          ...assignment,
          ScheduleUserID: Number(id),
          UserFullName: `Student ${id}`,
          MarksSecured,
          UploadedStatus: '0',
        }),
      ),
    ].map(({ text, values }) => ({ text, values: [...values] }))
    await page.evaluate(
      statements =>
        new Promise((resolve, reject) => window.device?.connect(window).exec(resolve, reject, 'SQLite', 'transaction', [statements])),
      statements,
    )
  },
})
