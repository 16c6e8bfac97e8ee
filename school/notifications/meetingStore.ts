/*
 * Gives the world's meetings start and end times in milliseconds, keeps them for each visitor, and
 * derives a status from those times and the moment that the caller passes.
 */
import { DAY, MINUTE, startOfDay } from '../platformTime'
import { visitorRecord } from '../records'
import type { Meeting } from '../world/types/meetingTypes'

export type PlannedMeeting = Meeting & { start: number; end: number }

/** One visitor's meetings, dated relative to the first visit. */
export const plannedMeetings = visitorRecord('meetings', world => {
  const now = Date.now()
  return new Map(world.meetings.map(meeting => [meeting.id, planned(meeting, now)]))
})

function planned(meeting: Meeting, now: number): PlannedMeeting {
  const { starts, minutes } = meeting
  // A meeting that starts now begins at the last full quarter of an hour: 10:52 gives 10:45.
  const start = starts === 'now' ? now - (now % (15 * MINUTE)) : startOfDay(now) + starts.day * DAY + starts.hour * 60 * MINUTE
  return { ...meeting, start, end: start + minutes * MINUTE }
}

const statusCodes = { inProgress: 1, yetToStart: 2, overdue: 3, completed: 4 }

export function meetingStatus({ start, end, isHeld }: PlannedMeeting, now: number): number {
  if (isHeld) return statusCodes.completed
  if (now < start) return statusCodes.yetToStart
  // The end itself still counts as in progress.
  return now <= end ? statusCodes.inProgress : statusCodes.overdue
}
