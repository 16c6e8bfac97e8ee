export interface ClassKeys {
  // The set-up of a class, while `isClassDownloading`
  /** Class whose download starts automatically when the set-up page opens. */
  ClassIdToDownload: string
  /** The class that is being set up, for the set-up page alone. The class that all others use is `ClassId`. */
  classId: string

  // The class and what is taught in it, chosen on the dashboard
  /** The class section that the dashboard shows. */
  ClassSectionId: string
  ClassSectionName: string
  /** Class of the selected class section. `classId` is the one that is being set up. */
  ClassId: string
  /** The class section chosen in a dropdown; may differ from the dashboard's. */
  ClassSectionIdDropDown: string
  /** The chosen class, such as "VII"; the section is in `ClassSectionName`. The class of the sign-in's reply is `classname`. */
  ClassName: string
  /** "1" when the class has books of its own, next to those of its subjects. */
  isClassLevelBooksEnabled: string
  /** "Pre-KG", "Higher Secondary" or another level of school. */
  classType: string
  /** Id of the subject's yearly plan for the class. The subject's own id is `classSubjectId`. */
  subjectId: string
  planClassId: string
  classSubjectId: string
  /** The chosen values of the keys that the course of a period, a notification or assigned work has replaced, as JSON. */
  lentCourse: string
  /** The name of the chosen subject, which most pages show. `subjectName` is that of a notification. */
  SubjectName: string
  /** Pre-primary classes learn by themes that span all subjects. Stored in database form, because queries compare with it. */
  ThemeName: string
  /** The subject chosen in a dropdown. */
  subjectIdDropDown: string
  /** Which kind of assigned work to list. */
  ActivityClicked: string
  /** The selected chapter or concept, at which the teacher web app opens. `TopicId` and `topicid` are a single item's. */
  TopicID: string
  /** Topic id of the chapter picker, empty for all chapters. Pre-primary: the picked plan until its topic is found. */
  ChapterDropDown: string
  /** Topic id of the concept picker, empty for all concepts. */
  ConceptDropDown: string
  /** Text of the chapter or concept that was picked last, as its picker shows it. */
  chapterName: string
  /** Pre-primary: plan of the subject that is picked within the theme. */
  planclasid: string

  // The same selection by the codes of the external teacher web app
  classCode: string
  subjectCode: string
  topicCode: string
}
