export interface ContentListKeys {
  // The creator filter of each list: the choice ("0" recommended, "1" own, "2" shared), and `CreatedBy` of its rows
  recommendedLearningResourceContent: string
  LearningResourceCreatedBy: string
  recommendedLessonPlanContent: string
  lessonPlanCreatedBy: string
  recommendedTestContent: string
  TestCreatedBy: string
  recommendedActivityContent: string
  ActivityCreatedBy: string
  /** "1" if the last request for a creator's set has failed, so that an empty list says nothing about the set. */
  hasContentSetFailed: string

  /** The `WorkBookType` that belongs to the books list and not to the resources list. */
  LearningResourceWorkBookType: 'Ebook'
  /** Set while the teacher is on the resources list to download what a book links to. */
  NavigatedFromMyBook: 'MyBooksData'
  /** "true" when the books list shows the subject's e-books instead of a chapter's workbooks. */
  isEbooksTypeEnabled: string
  /** The tab of the learning tools; empty on the lists of resources and books. */
  activitiesType: string
  /** The picked folder of the toolbox; "AllActivities" for all. */
  FolderID: string
  /** The name of that folder. */
  subjectClicked: string
  /** "1" once the teacher has started a synchronisation from a list's menu. */
  isSyncClicked: string
}
