import type { Table } from './table'

/** Reports over a year, and the lists by which reports are filtered. */
export const reportTables = {
  /** An academic year that has a report. */
  CumulativeYear: {
    columns: {
      ID: 'INTEGER PRIMARY KEY',
      YearId: 'TEXT',
      UserID: 'TEXT',
      YearText: 'TEXT',
      IsCurrentYear: 'TEXT',
      ClassSectionID: 'TEXT',
      ClassName: 'TEXT',
      SectionName: 'TEXT',
    },
    unique: ['YearId', 'UserID'],
  },
  /** An assessment of a year in a class section. */
  CumulativeAssessment: {
    columns: {
      ID: 'INTEGER PRIMARY KEY',
      AssessmentTypeId: 'TEXT',
      UserID: 'TEXT',
      YearId: 'TEXT',
      AssessmentName: 'TEXT',
      AssessmentType: 'TEXT',
      ClassSectionID: 'TEXT',
    },
    unique: ['AssessmentTypeId', 'UserID', 'YearId', 'ClassSectionID'],
  },
  /** The total of one student in an assessment. */
  CumulativeStudent: {
    columns: {
      ID: 'INTEGER PRIMARY KEY',
      ClassSectionID: 'TEXT',
      StudentId: 'TEXT',
      UserID: 'TEXT',
      YearId: 'TEXT',
      AssessmentId: 'TEXT',
      StudentName: 'TEXT',
      MarksScored: 'TEXT',
      MaxMarks: 'TEXT',
      Rank: 'TEXT',
      ResultStat: 'TEXT',
      Grade: 'TEXT',
      ClassId: 'TEXT',
    },
    unique: ['StudentId', 'UserID', 'ClassSectionID', 'YearId', 'AssessmentId'],
  },
  /** The marks of one student in a subject of an assessment. */
  CumulativeSubject: {
    columns: {
      ID: 'INTEGER PRIMARY KEY',
      SubjectId: 'TEXT',
      UserID: 'TEXT',
      YearId: 'TEXT',
      AssessmentId: 'TEXT',
      StudentId: 'TEXT',
      SubjectName: 'TEXT',
      MarksScored: 'TEXT',
      MaxMarks: 'TEXT',
    },
    unique: ['SubjectId', 'UserID', 'YearId', 'AssessmentId', 'StudentId'],
  },
  /** The summary of a student's year. */
  AssessmentYear: {
    columns: {
      ID: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      YearID: 'TEXT',
      YearName: 'TEXT',
      HighestAssessment: 'TEXT',
      LowestAssessment: 'TEXT',
      HighestGrade: 'TEXT',
      LowestGrade: 'TEXT',
      HighestMarks: 'TEXT',
      LowestMarks: 'TEXT',
      HighestPercentile: 'TEXT',
      LowestPercenntile: 'TEXT',
      OverallAverageGrade: 'TEXT',
      OverallAverageMarks: 'TEXT',
      OverallAveragePercentile: 'TEXT',
      Rank: 'TEXT',
      NeedImprovementsIn: 'TEXT',
      GoodAt: 'TEXT',
      UserID: 'TEXT',
      StudentId: 'TEXT',
    },
    unique: ['UserID', 'YearID', 'StudentId'],
  },
  /** One assessment in the summary of a student's year. */
  AssessmentData: {
    columns: {
      ID: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      YearID: 'TEXT',
      AssessmentID: 'TEXT',
      AssessmentName: 'TEXT',
      AssessmentGrade: 'TEXT',
      AssessmentMarks: 'TEXT',
      AssessmentPercentile: 'TEXT',
      AssessmentRank: 'TEXT',
      AssessmentProgressionMarks: 'TEXT',
      AssessmentProgressionPercentile: 'TEXT',
      NeedImprovementsIn: 'TEXT',
      GoodAt: 'TEXT',
      UserID: 'TEXT',
      StudentId: 'TEXT',
    },
    unique: ['UserID', 'AssessmentID', 'YearID', 'StudentId'],
  },
  /** One subject in the summary of a student's assessment. */
  AssessmentSubjectData: {
    columns: {
      ID: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      YearID: 'TEXT',
      AssessmentId: 'TEXT',
      SubjectID: 'TEXT',
      SubjectName: 'TEXT',
      MaxMarks: 'TEXT',
      MarksScored: 'TEXT',
      Percentile: 'TEXT',
      Grade: 'TEXT',
      Attendance: 'TEXT',
      Progression: 'TEXT',
      ProgressionType: 'TEXT',
      SubjectRank: 'TEXT',
      SummarySubjectPercentage: 'TEXT',
      UserID: 'TEXT',
      StudentId: 'TEXT',
    },
    unique: ['SubjectID', 'UserID', 'YearID', 'AssessmentId', 'StudentId'],
  },
  /** A test by which reports can be filtered. */
  TestAsset: {
    columns: {
      ID: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      TestAssetID: 'TEXT',
      UserID: 'TEXT',
      ClassSectionID: 'TEXT',
      subjectid: 'TEXT',
      TopicID: 'TEXT',
      TestAssetName: 'TEXT',
      createdBy: 'TEXT',
    },
    unique: ['TestAssetID', 'TopicID', 'UserID', 'ClassSectionID', 'subjectid'],
  },
  /** A lesson by which reports can be filtered. */
  LessonAsset: {
    columns: {
      ID: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      LessonAssetID: 'TEXT',
      UserID: 'TEXT',
      ClassSectionID: 'TEXT',
      subjectid: 'TEXT',
      TopicID: 'TEXT',
      LessonAssetName: 'TEXT',
      createdBy: 'TEXT',
    },
    unique: ['LessonAssetID', 'TopicID', 'UserID', 'ClassSectionID', 'subjectid'],
  },
  /** An assignment by which reports can be filtered. */
  AssignmentAsset: {
    columns: {
      ID: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      AssignmentAssetID: 'TEXT',
      UserID: 'TEXT',
      ClassSectionID: 'TEXT',
      subjectid: 'TEXT',
      TopicID: 'TEXT',
      AssignmentAssetName: 'TEXT',
      createdBy: 'TEXT',
    },
    unique: ['AssignmentAssetID', 'TopicID', 'UserID', 'ClassSectionID', 'subjectid'],
  },
  /** A lab activity by which reports can be filtered. */
  LabActivityAsset: {
    columns: {
      ID: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      LabActivityAssetID: 'TEXT',
      UserID: 'TEXT',
      ClassSectionID: 'TEXT',
      subjectid: 'TEXT',
      TopicID: 'TEXT',
      LabActivityAssetName: 'TEXT',
      createdBy: 'TEXT',
    },
    unique: ['LabActivityAssetID', 'TopicID', 'UserID', 'ClassSectionID', 'subjectid'],
  },
  /** An assessment by which reports can be filtered. */
  AssessmentAsset: {
    columns: {
      ID: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      AssessmentAssetID: 'TEXT',
      UserID: 'TEXT',
      ClassSectionID: 'TEXT',
      subjectid: 'TEXT',
      AssessmentAssetName: 'TEXT',
    },
    unique: ['AssessmentAssetID', 'UserID', 'ClassSectionID', 'subjectid'],
  },
} as const satisfies Record<string, Table>
