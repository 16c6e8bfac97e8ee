export interface Downloader {
  GetEncryptedLocalValues(args: [texts: readonly string[]]): Promise<string[]>
}
