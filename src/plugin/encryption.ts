import { native } from './bridge'

interface Encryption {
  GetEncryptedLocalValues(args: [texts: readonly string[]]): Promise<string[]>
  GetDecryptedLocalValues(args: [encryptedTexts: readonly string[]]): Promise<string[]>
  GetEncryptedValues(args: [texts: readonly string[]]): Promise<string[]>
}

declare module './services' {
  interface DownloaderService extends Encryption {}
}

/** Encrypts texts that stay on this device, each in its place. */
export const encryptSenData = (texts: readonly string[]) => native('Downloader', 'GetEncryptedLocalValues', [texts])

export const decryptSenData = (encryptedTexts: readonly string[]) => native('Downloader', 'GetDecryptedLocalValues', [encryptedTexts])

/** One text that was encrypted on this device; empty where there is none that can still be read. */
export const readSecret = (encrypted: string | null | undefined): Promise<string> =>
  decryptSenData([encrypted ?? '']).then(
    ([secret = '']) => secret,
    () => '',
  )

/** Encrypts texts that only the reports site can read, each in its place. */
export const encryptStrings = (texts: readonly string[]) => native('Downloader', 'GetEncryptedValues', [texts])
