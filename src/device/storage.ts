/** The folder of the browser's own file storage that holds everything of this device: database and files. */
export const storage = { folder: 'teacher-app' }
