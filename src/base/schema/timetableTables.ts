import type { Table } from './table'

/** Timetable, notifications and usage records. */
export const timetableTables = {
  /** A period of the teacher's week. */
  TimeTableTemplate: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      PeriodId: 'INTEGER',
      UserID: 'INTEGER',
      WorkingDayOfTheWeek: 'TEXT',
      planclassid: 'INTEGER',
      subjectName: 'TEXT',
      classSectionName: 'TEXT',
      SectionId: 'INTEGER',
      fromTime: 'TEXT',
      toTime: 'TEXT',
    },
    unique: ['PeriodId', 'UserID', 'WorkingDayOfTheWeek', 'planclassid'],
  },
  /** A period with the lesson plan that is due in it. */
  TimeTableSchedules: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      ScheduleDetailId: 'TEXT',
      UserID: 'TEXT',
      LessonPlanAssetId: 'TEXT',
      LessonPlanName: 'TEXT',
      ChapterId: 'TEXT',
      ChapterName: 'TEXT',
      StartDate: 'TEXT',
      EndDate: 'TEXT',
      StartTime: 'TEXT',
      EndTime: 'TEXT',
      PlanClassId: 'TEXT',
      ClassSecId: 'TEXT',
      ClassSecName: 'TEXT',
      SubjectId: 'TEXT',
      SubjectName: 'TEXT',
      Status: 'TEXT',
      ResourceDownloaded: 'TEXT',
      ScheduleUserID: 'TEXT',
      IsMarked: 'TEXT',
    },
    unique: ['ScheduleDetailId', 'UserID', 'PlanClassId'],
  },
  /** Whether a period is a lesson, a break or something else. */
  TimeTableSlotType: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      Periodid: 'INTEGER',
      UserID: 'INTEGER',
      StartTime: 'TEXT',
      Endtime: 'TEXT',
      Type: 'TEXT',
      CustomID: 'INTEGER',
    },
    unique: ['Periodid', 'UserID'],
  },
  /** The last cycle in which a scheduled period was due. */
  LastScheduleCycles: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      ScheduleDetailId: 'TEXT',
      lastTriggeredCycle: 'TEXT',
    },
    unique: ['ScheduleDetailId'],
  },
  /** A notification to the teacher. */
  Notification: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      UserId: 'TEXT',
      NotificationId: 'TEXT',
      Type: 'INTEGER',
      isAutoSubmit: 'TEXT',
      StartTime: 'TEXT',
      EndTime: 'TEXT',
      CreatedTime: 'TEXT',
      SentTime: 'TEXT',
      ReadStatus: 'TEXT',
      Priority: 'TEXT',
      Message: 'TEXT',
      Title: 'TEXT',
      Catergory: 'TEXT',
      ScheduleUserId: 'TEXT',
      AssetId: 'TEXT',
      InitiatorName: 'TEXT',
      totalCount: 'TEXT',
      readCount: 'TEXT',
      sendersFirstName: 'TEXT',
      sendersLastName: 'TEXT',
      subjectId: 'INTEGER DEFAULT 0',
      themeId: 'INTEGER DEFAULT 0',
      chapterId: 'INTEGER DEFAULT 0',
      conceptId: 'INTEGER DEFAULT 0',
      planClassId: 'INTEGER DEFAULT 0',
      scheduleId: 'INTEGER DEFAULT 0',
      scheduleDetailId: 'INTEGER DEFAULT 0',
      assetTypeId: 'INTEGER DEFAULT 0',
      assetTypeName: 'TEXT DEFAULT 0',
      isLBQ: 'INTEGER DEFAULT 0',
      NType: 'INTEGER',
      Nheading: 'TEXT',
      Ndetails: 'TEXT',
      NRead: 'INTEGER',
      NDateTime: 'TEXT',
    },
  },
  /** How many notifications a teacher has, and how many of them are unread. */
  NotificationCount: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      UserId: 'TEXT',
      NotificationTotalCount: 'INTEGER',
      NotificationUnReadCount: 'INTEGER',
    },
    unique: ['UserId'],
  },
  /** An alert of the older header. */
  Alerts: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      UserId: 'INTEGER',
      AType: 'INTEGER',
      Aheading: 'TEXT',
      AlertDetails: 'TEXT',
      AStartDate: 'TEXT',
      AEndDate: 'TEXT',
      NARead: 'INTEGER',
      ARetrieveDate: 'TEXT',
    },
  },
  /** A task of the older header. */
  TaskToDo: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      UserId: 'TEXT',
      TaskHeading: 'TEXT',
      TStartDate: 'TEXT',
      TEndDate: 'TEXT',
      TaskDescription: 'TEXT',
      TaskType: 'TEXT',
      TRead: 'TEXT',
      TTDRetrieveDate: 'TEXT',
      SyncToCalendar: 'TEXT',
    },
  },
  /** A task on the teacher's list. */
  CommonNotifications: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      UserID: 'INTEGER',
      TaskHeading: 'TEXT',
      start_date: 'DATE',
      end_date: 'DATE',
      TaskDescription: 'TEXT',
      assettypeid: 'INTEGER',
      assettypename: 'TEXT',
      TRead: 'INTEGER',
      TTDRetrieveDate: 'DATE',
      SyncToCalendar: 'INTEGER',
      ScUId: 'INTEGER',
      ScId: 'INTEGER',
      is_submitted: 'INTEGER',
    },
  },
  /** When a piece of content was used; waits for its upload. */
  ContentUsageTracking: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      UserID: 'TEXT',
      scheduleUserID: 'TEXT',
      assetID: 'TEXT',
      trackedTime: 'TEXT',
    },
  },
  /** How long a part of the app was used; waits for its upload. */
  ApplicationUsageTracking: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      UserId: 'TEXT',
      ModuleId: 'TEXT',
      ModuleName: 'TEXT',
      ParentId: 'TEXT',
      StartDateTime: 'TEXT',
      EndDateTime: 'TEXT',
      trackingStatus: 'TEXT',
    },
  },
  /** A log message for the app's maintainers. */
  Log: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      LogMessage: 'TEXT NOT NULL',
      LogType: 'INTEGER NOT NULL',
      LogDate: 'DATE NOT NULL',
    },
  },
} as const satisfies Record<string, Table>
