/**
 * The native services, by plugin name. Each file of `plugin/` adds its own next to the functions that call it:
 *
 *     declare module './services' {
 *       interface Services {
 *         Dialogs: Dialogs
 *       }
 *     }
 *
 * The device must implement every operation (`device/services/`), or it does not compile.
 */
export interface Services {
  Downloader: DownloaderService
}

/** The "Downloader" plugin has operations of many subjects. Each file adds its own with `interface DownloaderService extends … {}`. */
// biome-ignore lint/suspicious/noEmptyInterface: filled by declaration merging
export interface DownloaderService {}
