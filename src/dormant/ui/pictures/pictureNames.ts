// The file names of the covers on earlier dashboards. The app draws its covers instead.

/**
 * Each subject's rules; the first that fits the class gives the file. "III" fits that class only, "III*" every name that begins so,
 * and "Pre-KG" the type of the class. The file is named after class and subject, unless its name follows a colon.
 */
const subjects: Record<string, string> = {
  Mathematics: `VIII* VII* VI* III III-2025 III*:III-2022Mathematics II II-2024 II*:IIMathematics-old IV IV*:IV-2022Mathematics
    I-2024 I*:IMathematics_new2023 V V*:V-2022Mathematics Pre-KG:PreMathematics`,
  Science: 'VIII* VII* VI* III III-2025 III*:III-2022science IV IV*:IV-2022science V V*:V-2022science Pre-KG:PreMathematics',
  English: `VIII* VII* VI* III III-2025 III*:III-2022English II II-2024 II*:IIEnglish-old IV IV*:IV-2022English
    I-2024 I*:IEnglishNew V V*:V-2022English Pre-KG:PreEnglish`,
  'Social Studies': 'III III-2025 III*:III-2022SocialStudies IV IV*:IV-2022socialstudies V V*:V-2022socialstudies Pre-KG:PreEnglish',
  Hindi: `III III-2025 III*:III-2022Hindi II II-2024 II*:IIHindi-old IV IV*:IV-2022Hindi
    I-2024 I*:IHindiNew V V*:V-2022Hindi Pre-KG:PreHindi`,
  EVS: 'VIII*:VIIISocialSciences VII*:VIISocialSciences VI*:VISocialSciences III*:Predefault II II*:IIEVS-old I*:IEVS_new2023',
  Kannada: '*:evs',
  Physics: '*:evs',
  Biology: '*:evs',
  Chemistry: '*:evs',
  'General Science': '*:evs',
  'General Awareness': 'Pre-KG:PreKgGenerelAwarnes',
  'Art and Craft': 'Pre-KG:PreKgArtandcraft',
  Pixelwise: `I-2024* I:I-2024Pixelwise II-2024* II:II-2024Pixelwise VIII* VII* VI* III-2024* III-2025 IV-2024* V-2024*
    *:defaultSubject`,
  'Kind Hearts': 'I-2024* I:I-2024KindHearts II-2024* II:II-2024KindHearts III-2024* III-2025 IV-2024* V-2024* *:defaultSubject',
  'Nature Walk': 'I-2024* II-2024* III-2024* III-2025 IV-2024* V-2024* *:defaultSubject',
  'Canvas Days': 'I-2024* II-2024* III-2025 *:defaultSubject',
}

const otherSubjects = 'Pre-KG:Predefault VIII*:VIIISocialSciences VII*:VIISocialSciences VI*:VISocialSciences *:defaultSubject'

interface SchoolClass {
  className: string
  classType?: string
}

/** Returns the cover of a subject in a class. */
export function subjectPicture(subject: string, { className, classType }: SchoolClass): string {
  const name = Object.keys(subjects).find(known => known.toLowerCase() === subject.toLowerCase()) ?? ''
  const rules = (subjects[name] ?? otherSubjects).split(/\s+/).map(rule => rule.split(':') as [wanted: string, file?: string])
  const fits = ([wanted]: [string, string?]) =>
    wanted.endsWith('*') ? className.startsWith(wanted.slice(0, -1)) : wanted === (wanted === 'Pre-KG' ? classType : className)
  const [wanted, file] = rules.find(fits) ?? ['', 'Predefault']
  return `${file ?? wanted.replace('*', '') + name.replaceAll(' ', '')}.png`
}

const levels = ['Level 1', 'Level 2', 'Beginner']

/** The pictures of each pre-primary theme, by level. */
const themes: Record<string, readonly (string | undefined)[]> = {
  'Shapes and Colours': ['shapesandcolorslevel1', 'Level2Shapes', 'BeginnerShapesandColours'],
  'All About Me': ['level1allabout', 'Level2AllAboutMe', 'BeginnerAllAboutMe'],
  Animals: ['Level1-2023Animals', undefined, 'Beginner-2023Animals'],
  Food: ['Level1-2023Food', 'Level2Food', 'BeginnerFood'],
  Holiday: ['Level1Holiday', 'Level2Holiday'],
  Weather: ['Level1-2023Weather', 'Level2Weather'],
  'Plants and Animals': ['level1Animals', 'Level2PlantsandAnimals'],
}

/** Returns the cover of a pre-primary theme in a class. */
export const themePicture = (theme: string, { className }: SchoolClass) =>
  `${themes[theme]?.[levels.findIndex(level => className.startsWith(level))] ?? 'default'}.png`
