import type { ColumnName, TableName } from '../../base/schema/schema'

/**
 * The tables that the school fills. No other is ever touched, so nothing that waits to be sent can get lost. The columns
 * named here hold what happened on this device: a row that is there already keeps them.
 */
export const synchronisedTables = {
  ClassSection: [],
  Subject: ['Downloaded', 'IsPreLoaded'],
  Theme: [],
  Topic: [],
  LicenseTracking: ['Downloaded', 'LastSyncTime'],
  Atlas: ['Downloaded', 'fileSizeInMb', 'ExtractedDirPath'],
  Dictionary: ['Downloaded'],
  Toolbox: ['Downloaded', 'fileSizeInMb', 'ExtractedDirPath'],
  ToolboxChildNodes: [],
  LearningToolsMetadataDownload: [],
  ContactsDetails: [],
  NotificationCount: [],
  ContentDesclaimer: [],
  LessonResources: ['Downloaded', 'fileSizeInMb', 'ExtractedDirPath', 'MarkAsCompleteBit', 'SubmittedDate', 'inclassQuizStatus'],
  LessonPlanAsset: ['ScheduleDetailID', 'ScheduleUserID', 'IsMarked'],
  UserDefineMetadata: [],
  MetadataSkills: [],
  ADVLessonPlanStages: [],
  ChapterPlanGeneralInfo: [],
  LanguageSupportChapterPlanGeneralInfo: [],
  TaskDetails: [],
  Tests_metadata: ['Downloaded', 'TestInstruction', 'TRead', 'SpentTime', 'is_submitted', 'is_submittedToWeb', 'ResponseFolderPath'],
} as const satisfies { [T in TableName]?: readonly ColumnName<T>[] }

export type SynchronisedTable = keyof typeof synchronisedTables

/** Where the file of a resource lies, and in what form. Once it has been downloaded, that is the device's business too. */
export const fileColumns: readonly string[] = ['respath', 'IsEncrypted'] satisfies ColumnName<'LessonResources'>[]

/** What a new row starts with where the school says nothing. Screens compare these columns, and nothing compares with null. */
export const startValues = {
  Downloaded: 0,
  TransactionType: '',
  WorkBookType: '',
  AssetSubTypeCode: '',
  ViewType: '',
} as const satisfies Partial<Record<ColumnName, string | number>>
