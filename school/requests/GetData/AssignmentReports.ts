/*
 * Makes one report handler that covers both assignments and observations.
 */
import { allOfKinds } from '../../schedules/reportReplies'

export default allOfKinds('AssignmentReport', ['assignment', 'observation'])
