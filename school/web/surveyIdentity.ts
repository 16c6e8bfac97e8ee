/*
 * Seals and opens identities with one random AES-256-GCM key held in memory, so a text sealed
 * before a restart no longer opens afterwards.
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto'
import { Refusal } from '../Refusal'

const CIPHER = 'aes-256-gcm'
const key = randomBytes(32)

/** Encrypts a teacher's identity into a URL-safe text that the survey can read. */
export function sealIdentity(identity: string): string {
  const vector = randomBytes(12)
  const cipher = createCipheriv(CIPHER, key, vector)
  const sealed = Buffer.concat([cipher.update(identity), cipher.final()])
  // Bytes 0 to 11 are the vector, 12 to 27 the tag, and the rest the ciphertext; openIdentity cuts
  // at the same positions.
  return Buffer.concat([vector, cipher.getAuthTag(), sealed]).toString('base64url')
}

export function openIdentity(text: string): string {
  try {
    const bytes = Buffer.from(text, 'base64url')
    const decipher = createDecipheriv(CIPHER, key, bytes.subarray(0, 12)).setAuthTag(bytes.subarray(12, 28))
    return Buffer.concat([decipher.update(bytes.subarray(28)), decipher.final()]).toString()
  } catch {
    throw new Refusal('The survey was opened with an identity that this school has not encrypted')
  }
}
