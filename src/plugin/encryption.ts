import { native } from './bridge'

interface Encryption {
  GetEncryptedLocalValues(args: [texts: readonly string[]]): Promise<string[]>
  GetDecryptedLocalValues(args: [encryptedTexts: readonly string[]]): Promise<string[]>
  GetEncryptedValues(args: [texts: readonly string[]]): Promise<string[]>
}

declare module './services' {
  interface DownloaderService extends Encryption {}
}

/** Encrypts each text with this device's key, keeping their order. */
export const encryptSenData = (texts: readonly string[]) => native('Downloader', 'GetEncryptedLocalValues', [texts])

export const decryptSenData = (encryptedTexts: readonly string[]) => native('Downloader', 'GetDecryptedLocalValues', [encryptedTexts])

/** Decrypts one text with this device's key. Returns "" if it is missing or cannot be decrypted. */
export const readSecret = (encrypted: string | null | undefined): Promise<string> =>
  decryptSenData([encrypted ?? '']).then(
    ([secret = '']) => secret,
    () => '',
  )

/** Encrypts each text with the reports site's public key, keeping their order. */
export const encryptStrings = (texts: readonly string[]) => native('Downloader', 'GetEncryptedValues', [texts])
