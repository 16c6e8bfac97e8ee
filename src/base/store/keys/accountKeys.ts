export interface AccountKeys {
  // The start of the app
  /** Version whose upgrade steps have run on this installation. Absent is not 0: nothing is known of it. */
  localAppVersionCode: string
  /** Code of the resource that the app was opened for, until it is shown. */
  uniqueCode: string
  /** On iOS, the folder that stands before the paths of files. */
  appDirectoryName: string
  /** "true" while a class is being downloaded. */
  isClassDownloading: string
  /** "true" while the first sign-in goes on: later pages greet another way. */
  isFirstTimeLogIn: string
  /** "1" when a partner app has signed the teacher in, who then has no password here. */
  isERPLogin: string

  // The signed-in teacher, written by the sign-in. All of it stays after a logout, but the two credentials.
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
  schoolcode: string
  Schoolcode: string
  classname: string
  academicStartDate: string
  academicEndDate: string
  /** "false" when the first sign-in asks for a security question only. */
  allowPasswordChange: string
  isFirstTimePasswordUpdated: string
  isTermsAndConditionsAccepted: string
  /** "1" once the device knows for whom its services work. */
  storedValues: string
  bookid: string
}
