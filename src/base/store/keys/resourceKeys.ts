export interface ResourceKeys {
  /** Device path of the preloaded content repository; empty while none is known. */
  preLoadedDirectoryPath: string
}
