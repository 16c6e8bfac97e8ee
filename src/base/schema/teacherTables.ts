import type { Table } from './table'

/** The teacher, the school, and the classes and subjects taught there. */
export const teacherTables = {
  /** The profile of a teacher who signed in on this device. */
  UserDetails: {
    columns: {
      ID: 'INTEGER PRIMARY KEY',
      UserID: 'TEXT',
      UserName: 'TEXT',
      UserFullName: 'TEXT',
      SchoolCode: 'TEXT',
      SchoolName: 'TEXT',
      Password: 'TEXT',
      UserImagePath: 'TEXT',
      OrgLogoPath: 'TEXT',
      MobileNo: 'TEXT',
      address: 'TEXT',
      firstName: 'TEXT',
      fullName: 'TEXT',
      SecurityQuestion: 'TEXT',
      SecurityAnswer: 'TEXT',
      LastName: 'TEXT',
      EmailId: 'TEXT',
      Photo: 'TEXT',
      IsTermsAndConditionsAccepted: 'INTEGER',
      IsFirstTimePasswordUpdated: 'INTEGER',
      OrganizationId: 'TEXT',
      IsERPLogin: 'INTEGER DEFAULT 0',
      pushNotificationTokenID: "TEXT DEFAULT ''",
      isUserActive: "TEXT DEFAULT ''",
    },
    unique: ['UserID'],
  },
  /** The school of a teacher, with the bounds of its academic year. */
  OganizationDetails: {
    columns: {
      ID: 'INTEGER PRIMARY KEY',
      OrganizationId: 'TEXT',
      UserID: 'TEXT',
      OrgLogoPath: 'TEXT',
      AcademicStartDate: 'TEXT',
      AcademicEndDate: 'TEXT',
    },
    unique: ['UserID', 'OrganizationId'],
  },
  /** A question that the teacher may choose to recover the password. */
  SecurityQuestions: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      SecurityQuestionId: 'INTEGER',
      SecurityQuestion: 'TEXT',
    },
    unique: ['SecurityQuestion'],
  },
  /** The platform's settings for the app; a single row. */
  ApplicationSettings: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      isTermsAndConditionsAcceptRequired: 'INTEGER',
      avialableMobileAppVersion: 'TEXT',
      avialableMobileAppVersionCode: 'TEXT',
      isMobileAppUpdateMandatory: 'INTEGER',
      isFirstTimePasswordChangeRequired: 'INTEGER',
      isPreLoadedAssetsRequired: 'INTEGER',
      isApplicationTrackingRequired: 'INTEGER DEFAULT 0',
      isPushNotificationRequired: 'INTEGER DEFAULT 0',
    },
  },
  /** Where a teacher finds support. */
  ContactsDetails: {
    columns: {
      Address: 'TEXT',
      Email: 'TEXT',
      PhoneNumber: 'TEXT',
    },
  },
  /** The disclaimer shown before the content of a subject. */
  ContentDesclaimer: {
    columns: {
      Id: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      ClassName: 'TEXT',
      SubjectName: 'TEXT',
      Description: 'TEXT',
    },
  },
  /** When a teacher last used the app and last synchronised, in milliseconds. */
  UserActivity: {
    columns: {
      Id: 'INTEGER PRIMARY KEY',
      UserID: 'INTEGER',
      LastActivityTime: 'TEXT',
      LastSyncTime: 'TEXT',
    },
    unique: ['UserID'],
  },
  /** A class section that the teacher teaches. */
  ClassSection: {
    columns: {
      ID: 'INTEGER PRIMARY KEY',
      ClassSectionID: 'TEXT',
      UserID: 'TEXT',
      ClassSectionName: 'TEXT',
      IsClassTeacher: 'TEXT',
      isUserTaged: 'INTEGER DEFAULT 0',
      ClassName: 'TEXT',
      SectionName: 'TEXT',
      ClassId: 'TEXT',
      SectionId: 'TEXT',
      orderId: 'INTEGER',
      isClassLevelBooksEnabled: 'INTEGER DEFAULT 0',
    },
    unique: ['ClassSectionID', 'UserID'],
  },
  /** A subject of one class section. Its content references `planclasid`. */
  Subject: {
    columns: {
      ID: 'INTEGER PRIMARY KEY',
      ClassId: 'TEXT',
      subjectid: 'TEXT',
      UserID: 'TEXT',
      ClassSectionID: 'TEXT',
      subjectname: 'TEXT',
      description: 'TEXT',
      planclasid: 'TEXT',
      bookid: 'TEXT',
      SubjectImage: 'TEXT',
      Downloaded: 'INTEGER DEFAULT 0',
      IsPreLoaded: 'INTEGER DEFAULT 0',
      isUserTaged: 'INTEGER DEFAULT 0',
      orderId: 'INTEGER',
      SubjectCode: 'TEXT',
      ClassCode: 'TEXT',
      TransactionType: "TEXT DEFAULT ''",
      classType: "TEXT DEFAULT ''",
      subjectBGColor: "TEXT DEFAULT ''",
      ChapterCount: "TEXT DEFAULT ''",
      LessonPlanCount: "TEXT DEFAULT ''",
      ResourceCount: "TEXT DEFAULT ''",
      EbookCount: "TEXT DEFAULT ''",
      QuestionCount: "TEXT DEFAULT ''",
      /** 1 once the device has asked for the pending work of this class section and subject. */
      IsWorkFetched: 'INTEGER',
    },
    unique: ['subjectid', 'ClassSectionID', 'UserID'],
  },
  /** A theme of a pre-primary subject, with the number of items in it. */
  Theme: {
    columns: {
      ID: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      UserID: 'TEXT',
      classId: 'TEXT',
      ClassSectionID: 'TEXT',
      subjectid: 'TEXT',
      ThemeName: 'TEXT',
      PlanClassId: 'INTEGER',
      ParentId: 'INTEGER',
      orderId: 'INTEGER',
      ChapterCount: 'TEXT',
      LessonPlanCount: 'TEXT',
      ResourceCount: 'TEXT',
      EbookCount: 'TEXT',
      QuestionCount: 'TEXT',
      languageThemeName: 'TEXT',
      themeId: 'TEXT',
    },
  },
  /** A chapter, or with a `ParentId` a concept of that chapter. */
  Topic: {
    columns: {
      ID: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      TopicID: 'TEXT',
      UserID: 'TEXT',
      ClassSectionID: 'TEXT',
      subjectid: 'TEXT',
      TopicTitle: 'TEXT',
      Description: 'TEXT',
      PlanClassId: 'INTEGER',
      ParentId: 'INTEGER',
      Downloaded: 'INTEGER',
      IsPreLoaded: 'INTEGER',
      orderId: 'INTEGER',
      TopicCode: 'TEXT',
      themeId: 'TEXT',
      TopicImage: 'TEXT',
      orderString: "TEXT DEFAULT ''",
      TransactionType: "TEXT DEFAULT ''",
    },
  },
  /** A student of one of the teacher's class sections. */
  ClassSecStudents: {
    columns: {
      Id: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      StudId: 'TEXT',
      StudName: 'TEXT',
      StudClassSecId: 'TEXT',
      active: 'TEXT',
      ScheduleLaunchStatus: 'TEXT',
      GroupIds: 'TEXT',
      isFromPlacementTest: 'TEXT',
      status: 'TEXT',
    },
    unique: ['StudId'],
  },
  /** A group of students within a class section. */
  Groups: {
    columns: {
      Id: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      GroupId: 'INTEGER',
      GroupName: 'TEXT',
      GroupType: 'TEXT',
      ClassSectionID: 'TEXT',
    },
    unique: ['GroupId'],
  },
  /** Whether the content of a subject has been downloaded for the teacher. */
  LicenseTracking: {
    columns: {
      Id: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      UserID: 'TEXT',
      ClassId: 'TEXT',
      SubjectID: 'TEXT',
      Downloaded: 'INTEGER',
      isUserTaged: 'INTEGER DEFAULT 0',
      LastSyncTime: "TEXT DEFAULT ''",
    },
    unique: ['UserID', 'ClassId', 'SubjectID'],
  },
  /** Whether the standard lesson plans of a subject have been downloaded. */
  PrepackgedLessonPlanDownload: {
    columns: {
      Id: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      ClassId: 'TEXT',
      PlanClassId: 'TEXT',
      Downloaded: 'INTEGER',
      LastSyncTime: "TEXT DEFAULT ''",
    },
    unique: ['ClassId', 'PlanClassId'],
  },
  /** Whether the standard tests of a subject have been downloaded. */
  PrepackgedTestDownload: {
    columns: {
      Id: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      ClassId: 'TEXT',
      PlanClassId: 'TEXT',
      Downloaded: 'INTEGER',
      LastSyncTime: "TEXT DEFAULT ''",
    },
    unique: ['ClassId', 'PlanClassId'],
  },
} as const satisfies Record<string, Table>
