/** The drawing for each class of file. */
export const fileTypeIcons = {
  word: 'images/wordicon.png',
  excel: 'images/excelicon.png',
  Audio: 'images/AudioRS.png',
  Videos: 'images/Videos_zorv.png',
  Pdf: 'images/Pdf.png',
  ppt: 'images/ppt1.jpg',
  Image: 'images/Image1.jpg',
  flash: 'images/Flash1.jpg',
  html: 'images/html_zorv.png',
  other: 'images/Other.png',
} as const

type FileTypeClass = keyof typeof fileTypeIcons

const extensionsByClass: readonly (readonly [FileTypeClass, ...string[]])[] = [
  ['word', '.doc', '.docx', '.txt'],
  ['excel', '.xlsx', '.xls'],
  ['Audio', '.mp3'],
  ['Videos', '.avi', '.wma', '.mpg', '.mpeg', '.mpe', '.mp4', '.wmv', '.flv'],
  ['Pdf', '.pdf'],
  ['ppt', '.pptx', '.ppt'],
  ['Image', '.gif', '.png', '.bmp', '.jpeg', '.jpg'],
  ['flash', '.swf'],
  ['html', '.html', '.htm'],
]

/** Classifies a resource of a lesson by its extension, given in lower case and with its dot. */
export const getFileTypeClass = (extension: string): FileTypeClass =>
  extensionsByClass.find(([, ...extensions]) => extensions.includes(extension))?.[0] ?? 'other'
