import { readSettings } from '../../base/settings/settings'
import { fromBase64, toBase64 } from '../../base/text/base64'
import { deviceKey } from './deviceKey'

const CIPHER = 'AES-GCM'
const IV_LENGTH = 12

/** Encrypts a text that only this device can read. */
export const encryptLocal = async (text: string) => toBase64(await seal(text, await deviceKey()))

/** Decrypts a text from `encryptLocal`. Rejects if it comes from another device or was altered. */
export async function decryptLocal(encrypted: string): Promise<string> {
  try {
    const sealed = fromBase64(encrypted)
    const iv = sealed.slice(0, IV_LENGTH)
    const text = await crypto.subtle.decrypt({ name: CIPHER, iv }, await deviceKey(), sealed.slice(IV_LENGTH))
    return new TextDecoder().decode(text)
  } catch (error) {
    throw new Error('A protected text on this device cannot be read any more.', { cause: error })
  }
}

/**
 * Encrypts a text that only the reports site can read, which has the private key to `reportsPublicKey`. The base64 text
 * holds, one after the other:
 *
 * 1. a key for AES-256, encrypted with RSA-OAEP and SHA-256; as long as the RSA key, 256 bytes for 2048 bits;
 * 2. the initialisation vector, 12 bytes;
 * 3. the text, encrypted with AES-GCM, and its tag of 16 bytes.
 */
export async function encryptForReports(text: string): Promise<string> {
  const publicKey = await reportsKey()
  const key = await crypto.subtle.generateKey({ name: CIPHER, length: 256 }, true, ['encrypt'])
  const wrappedKey = await crypto.subtle.encrypt({ name: 'RSA-OAEP' }, publicKey, await crypto.subtle.exportKey('raw', key))
  return toBase64([...new Uint8Array(wrappedKey), ...(await seal(text, key))])
}

async function reportsKey(): Promise<CryptoKey> {
  const pem = readSettings().reportsPublicKey
  if (!pem) throw new Error('The settings name no key of the reports site (reportsPublicKey).')
  const der = fromBase64(pem.replace(/-----[^-]+-----|\s/g, ''))
  return crypto.subtle.importKey('spki', der, { name: 'RSA-OAEP', hash: 'SHA-256' }, false, ['encrypt'])
}

/** Encrypts a text and returns the initialisation vector followed by ciphertext and tag. */
async function seal(text: string, key: CryptoKey): Promise<number[]> {
  const iv = crypto.getRandomValues(new Uint8Array(IV_LENGTH))
  const encrypted = await crypto.subtle.encrypt({ name: CIPHER, iv }, key, new TextEncoder().encode(text))
  return [...iv, ...new Uint8Array(encrypted)]
}
