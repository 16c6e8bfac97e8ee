import { native } from './bridge'

/** "Exist" only if every requested path exists. */
export type Existence = 'Exist' | 'Missing'

interface ContentRepository {
  CheckAndCreatePreloadedContentRepository(args: [currentPath?: string]): Promise<string>
  CheckFileOrFolderExistance(args: [paths: readonly string[]]): Promise<Existence>
  CheckPreLoadedContentSupportingFilesExistance(args: [paths: readonly string[]]): Promise<Existence>
  CheckPreloadedTestMediaExistance(args: [repositoryPath: readonly [string]]): Promise<Existence>
  /** Resolves when the device has the pictures of the school's lessons as far as it can get them. */
  completeLessonImages(args: []): Promise<void>
}

declare module './services' {
  interface DownloaderService extends ContentRepository {}
}

/** Creates the preloaded content repository if it is missing, and returns its path. */
export const createPreloadedContentRepository = (currentPath?: string) =>
  native('Downloader', 'CheckAndCreatePreloadedContentRepository', currentPath ? [currentPath] : [])

export const checkFileOrFolderExistance = (paths: readonly string[]) => native('Downloader', 'CheckFileOrFolderExistance', [paths])

export const checkPreLoadedContentSupportingFilesExistance = (paths: readonly string[]) =>
  native('Downloader', 'CheckPreLoadedContentSupportingFilesExistance', [paths])

/** Not used by the app. */
export const checkPreloadedTestMediaExistance = (repositoryPath: string) =>
  native('Downloader', 'CheckPreloadedTestMediaExistance', [[repositoryPath]])

/** Fetches the lesson images again, because a lesson misses one. Never rejects. */
export const completeLessonImages = () => native('Downloader', 'completeLessonImages', [])
