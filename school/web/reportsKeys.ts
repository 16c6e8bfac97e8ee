import { createDecipheriv, generateKeyPair, privateDecrypt } from 'node:crypto'
import { promisify } from 'node:util'
import { Refusal } from '../Refusal.ts'

/** An RSA key pair in PEM. The app encrypts the sign-in for the reports site with the public key. */
export interface ReportsKeys {
  publicKey: string
  privateKey: string
}

/** Generates the keys on first use. They are never written to disk, so each start has new ones. */
export const reportsKeysOf = (memory: { reportsKeys?: Promise<ReportsKeys> }): Promise<ReportsKeys> => (memory.reportsKeys ??= makeKeys())

const makeKeys = () =>
  promisify(generateKeyPair)('rsa', {
    modulusLength: 2048,
    publicKeyEncoding: { type: 'spki', format: 'pem' },
    privateKeyEncoding: { type: 'pkcs8', format: 'pem' },
  })

const KEY_END = 256
const VECTOR_END = KEY_END + 12
const TAG_LENGTH = 16

/** Decrypts the app's payload: an RSA-encrypted key, the initialisation vector, and the ciphertext with its tag. */
export function decrypted(text: string, { privateKey }: ReportsKeys): string {
  try {
    const bytes = Buffer.from(text, 'base64')
    const key = privateDecrypt({ key: privateKey, oaepHash: 'sha256' }, bytes.subarray(0, KEY_END))
    const decipher = createDecipheriv('aes-256-gcm', key, bytes.subarray(KEY_END, VECTOR_END))
    decipher.setAuthTag(bytes.subarray(-TAG_LENGTH))
    return Buffer.concat([decipher.update(bytes.subarray(VECTOR_END, -TAG_LENGTH)), decipher.final()]).toString()
  } catch {
    throw new Refusal('The hand-over was not encrypted with the key of this school; a new start of the app fetches it')
  }
}
