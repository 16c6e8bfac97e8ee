import type { ColumnName, TableName } from '../../base/schema/schema'

/**
 * The only tables that a synchronisation may write, so unsent work in others is safe. The listed columns hold local state,
 * which existing rows keep.
 */
export const synchronisedTables = {
  ClassSection: [],
  Subject: ['Downloaded', 'IsPreLoaded', 'IsWorkFetched'],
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
  LessonResources: [
    'Downloaded',
    'fileSizeInMb',
    'ExtractedDirPath',
    'MarkAsCompleteBit',
    'SubmittedDate',
    'inclassQuizStatus',
    'isOutdated',
  ],
  LessonPlanAsset: [],
  UserDefineMetadata: [],
  MetadataSkills: [],
  ADVLessonPlanStages: [],
  ChapterPlanGeneralInfo: [],
  LanguageSupportChapterPlanGeneralInfo: [],
  TaskDetails: [],
  Tests_metadata: [
    'Downloaded',
    'TestInstruction',
    'TRead',
    'SpentTime',
    'is_submitted',
    'is_submittedToWeb',
    'ResponseFolderPath',
    'status',
  ],
} as const satisfies { [T in TableName]?: readonly ColumnName<T>[] }

export type SynchronisedTable = keyof typeof synchronisedTables

/** Columns that describe a resource's file. They are kept too once it has been downloaded. */
export const fileColumns: readonly string[] = ['respath', 'IsEncrypted'] satisfies ColumnName<'LessonResources'>[]

/** Defaults for new rows where the school sends no value. Screens compare these columns, and NULL matches nothing. */
export const startValues = {
  Downloaded: 0,
  TransactionType: '',
  WorkBookType: '',
  AssetSubTypeCode: '',
  ViewType: '',
  CreatedBy: 'standard',
  IsDisplay: 1,
  ParentId: 0,
  languageCode: '',
} as const satisfies Partial<Record<ColumnName, string | number>>
