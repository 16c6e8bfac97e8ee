/** The tables whose rows name a package that can be downloaded and opened. */
export type ResourceTable = 'LessonResources' | 'Atlas' | 'Toolbox'
