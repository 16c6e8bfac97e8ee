export interface AccountKeys {
  // The start of the app
  /** Version code up to which this installation has been migrated. Absent means unknown, not 0. */
  localAppVersionCode: string
  /** Code of the resource that the app was opened for, until it is shown. */
  uniqueCode: string
  /** The documents folder on iOS. Nothing reads it: a change of the platform would leave it wrong. */
  appDirectoryName: string
  /** "true" while a class is being downloaded. */
  isClassDownloading: string
  /** "true" during the first sign-in, when later pages show a different greeting. */
  isFirstTimeLogIn: string
  /** "1" if a partner app signed the teacher in, without a password. */
  isERPLogin: string
  /** The server's time at the last check for changed syllabuses. */
  SyllabusChangesInfoLastSyncTime: string

  // The signed-in teacher, written by the sign-in. A logout clears only `loginName` and `Password`.
  UserID: string
  /** As the teacher typed it. */
  loginName: string
  /** Encrypted, as in the database. */
  Password: string
  /** The login name as the platform has it. */
  UserName: string
  UserFullName: string
  FirstName: string
  LastName: string
  Email: string
  mobilenum: string
  address: string
  SecurityQuestion: string
  /** The teacher's id in the web modules. */
  WebUserID: string
  userImagePath: string
  organizationId: string
  organizationLogoPath: string
  /** The school's code, which web modules and the reader app get. */
  schoolcode: string
  /** The same code, which requests for content send. */
  Schoolcode: string
  /** The class in the sign-in's reply, for the sibling app. The class that the teacher has chosen is `ClassName`. */
  classname: string
  academicStartDate: string
  academicEndDate: string
  /** Left by earlier versions; a forced sign-in empties both. */
  currentYearClassId: string
  currentYearId: string
  /** "false" when the first sign-in asks for a security question only. */
  allowPasswordChange: string
  isFirstTimePasswordUpdated: string
  isTermsAndConditionsAccepted: string
  /** "1" once the device has stored the service and user details. */
  storedValues: string
  bookid: string
}
