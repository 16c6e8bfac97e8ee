/*
 * Builds its handler with allOfKinds, limited to the labActivity kind.
 */
import { allOfKinds } from '../../schedules/reportReplies'

export default allOfKinds('LabActivityReport', ['labActivity'])
