export interface TimetableKeys {
  /** The teacher and the month whose timetable the tables hold: "501 2027/03". */
  timetableMonth: string

  // The classic dashboard
  /** "schedule" and the id of the period that the teacher selected; "0" once the list has been drawn again. */
  activeTimetableScheduleId: string
  /** The chapter of the selected period. */
  Dashboardtopicid: string

  // The timetable page
  /** The listed day, as "yyyy-MM-dd". */
  shownDate: string
  /** "FromLiveClass" makes the page open on `shownDate`, once. */
  forTimeTable: 'FromLiveClass' | 'null'
  timeTableSyncClicked: 'clicked' | 'notClicked'

  // The period that is opened
  /** An instant of its day, in milliseconds. */
  dayViewDate: string
  /** Its day, as shown: "5-Mar-2027". */
  startingDate: string
}
