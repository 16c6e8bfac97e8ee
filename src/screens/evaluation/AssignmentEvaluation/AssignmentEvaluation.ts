/*
 * Sets up the evaluation page for assignments by joining stored work, its drawing and its
 * rejection. What `readFirstTask` returns is spread into both views, with `openAttachment` added
 * for opening files.
 */
import { openAttachment } from '../../../flows/evaluation/attachments'
import { evaluationPage } from '../../../flows/evaluation/evaluationPage'
import { taskHistory, taskView } from '../../../ui/evaluation/taskView'
import { readFirstTask } from './AssignmentEvaluation.data'
import { rejectAssignment } from './rejection'

evaluationPage('AssignmentEvaluation', {
  kind: 'assignment',
  readWork: readFirstTask,
  workView: task => taskView({ ...task, open: openAttachment }),
  historyView: task => taskHistory({ ...task, open: openAttachment }),
  reject: rejectAssignment,
})
