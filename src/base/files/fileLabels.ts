const icons = {
  'images/wordicon.png': ['doc', 'docx', 'txt'],
  'images/excelicon.png': ['xls', 'xlsx'],
  'images/AudioRS.png': ['mp3'],
  'images/Videos_zorv.png': ['avi', 'wma', 'mpg', 'mpeg', 'mpe', 'mp4', 'wmv'],
  'images/Pdf.png': ['pdf'],
  'images/ppt1.jpg': ['ppt', 'pptx'],
  'images/Flash1.jpg': ['swf'],
  'images/html_zorv.png': ['html', 'htm'],
}

type ListedIcon = keyof typeof icons

const listedIcons = Object.keys(icons) as ListedIcon[]

/** Returns the icon for a file extension (without the dot). Images and unknown types share one icon. */
export const getResourceIconName = (extension: string | null) =>
  listedIcons.find(icon => icons[icon].includes((extension ?? '').toLowerCase())) ?? 'images/Image1.jpg'

/** Returns the text after the last dot of a path, or the empty text. */
export const resourceTypeOf = (path: string) => /\.([^.]*)$/.exec(path)?.[1] ?? ''

/** Whether a path, or an extension with its dot, is that of a web page. */
export const isWebPage = (path: string) => ['html', 'htm'].includes(resourceTypeOf(path).toLowerCase())

/** Converts a reply's `ZipFileSizeinBytes` to MB with three decimals, as lists show and store it. */
export const getZipFileSize = (bytes: string) => ((Number(bytes) || 0) / 1024 / 1024).toFixed(3)
