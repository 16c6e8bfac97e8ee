import type { WaitingStudent } from '../../base/marks/waitingStudentsQuery'
import type { ReadSchoolMarks } from './schoolMarks'

/**
 * Sends one part of a student's waiting data, such as marks or rubric levels. A sender
 *
 * 1. reads its flagged rows now, and is `done` if there are none;
 * 2. sends them with `submit`, whose errors it lets pass, in the whole form that the request prescribes: what the teacher has not
 *    changed goes out as the school has it now (`readBriefly`);
 * 3. is `refused` unless the reply confirms them for this student; what is not confirmed stays flagged;
 * 4. clears the flag in one transaction, only where the rows still hold what was sent.
 *
 * If it learns that the work was sent back, it sends nothing and has `withdrawn` what waits.
 */
export type Sender = (student: WaitingStudent, readSchoolMarks: ReadSchoolMarks) => Promise<'done' | 'refused' | 'withdrawn'>
