export interface ClassKeys {
  // The set-up of a class, while `isClassDownloading`
  /** Class whose set-up begins by itself when its page opens. */
  ClassIdToDownload: string
  /** The class that is being set up. The selected one is `ClassId`. */
  classId: string

  // The class and what is taught in it, chosen on the dashboard
  /** The class section that the dashboard shows. */
  ClassSectionId: string
  ClassSectionName: string
  /** Class of the selected class section. */
  ClassId: string
  /** The class section of a selector; work that the teacher manages may be that of another one. */
  ClassSectionIdDropDown: string
  /** "VII"; its section stands in `ClassSectionName`. */
  ClassName: string
  /** "1" when the class has books of its own, next to those of its subjects. */
  isClassLevelBooksEnabled: string
  /** "Pre-KG", "Higher Secondary" or another level of school. */
  classType: string
  /** Plan of the subject: what the class learns in it within a year. The subject's own id is `classSubjectId`. */
  subjectId: string
  planClassId: string
  classSubjectId: string
  SubjectName: string
  /** The youngest learn by themes that run through all subjects. As the database has it, since lists ask for it there. */
  ThemeName: string
  /** The subject of a selector. */
  subjectIdDropDown: string
  /** Which kind of assigned work to list. */
  ActivityClicked: string
  /** The selected chapter or concept. */
  TopicID: string

  // The same selection by the codes of the external teacher web app
  classCode: string
  subjectCode: string
  topicCode: string
}
