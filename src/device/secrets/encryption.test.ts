/*
 * Checks both kinds of encryption by calling the plugin functions that the pages use. Texts for
 * this device must make the round trip, while texts for the reports site are read back here with a
 * private key that the test creates itself. Each test begins with a fresh test device, and a test
 * that needs a second device or other settings starts one again. The two helpers at the end play
 * the part of the reports site: one writes its public key as PEM, the other unpacks what was
 * encrypted for it.
 */
import { beforeEach, expect, test } from 'vitest'
import { decryptSenData, encryptSenData, encryptStrings } from '../../plugin/encryption'
import { startTestDevice } from '../../testing/device'
import { deviceKey } from './deviceKey'

/**
 * Covers a text outside of ASCII, an empty one and a long one. The empty text has to survive the
 * round trip, because a failure is reported as an error and not as an empty text.
 */
const TEXTS = ['ravi.kumar', 'पासवर्ड & more', '', 'x'.repeat(100_000)]

beforeEach(() => startTestDevice())

test('decrypts what this device has encrypted, in the same order', async () => {
  const encrypted = await encryptSenData(TEXTS)
  expect(encrypted[0]).not.toContain('ravi')
  expect(await decryptSenData(encrypted)).toEqual(TEXTS)
})

test('the same text encrypts differently each time', async () => {
  const [one, other] = await encryptSenData(['teacher', 'teacher'])
  expect(one).not.toBe(other)
})

// Each row damages the encrypted text in another way. The first always swaps the first character
// for a different one, which alters the initialisation vector; the second takes bytes off the end,
// where the tag is. AES-GCM notices both when it checks the tag.
test.each([
  ['changed', (text: string) => text.replace(/^./, first => (first === 'A' ? 'B' : 'A'))],
  ['cut off', (text: string) => text.slice(0, -8)],
  ['gone', () => ''],
  ['not encrypted', () => 'teacher'],
])('a text that is %s is an error, never an empty text', async (_, damage) => {
  const [encrypted = ''] = await encryptSenData(['teacher'])
  await expect(decryptSenData([damage(encrypted)])).rejects.toThrow('cannot be read')
})

test('another device cannot read it, and nobody can take the key out of the browser', async () => {
  const encrypted = await encryptSenData(['teacher'])
  await expect(crypto.subtle.exportKey('raw', await deviceKey())).rejects.toThrow('not extractable')
  // This second start stands for another device: the key that encrypted the text is no longer the
  // one in use.
  startTestDevice()
  await expect(decryptSenData(encrypted)).rejects.toThrow('cannot be read')
})

test('only the reports site reads what is meant for it', async () => {
  const algorithm = { name: 'RSA-OAEP', modulusLength: 2048, publicExponent: new Uint8Array([1, 0, 1]), hash: 'SHA-256' }
  const { publicKey, privateKey } = await crypto.subtle.generateKey(algorithm, true, ['encrypt', 'decrypt'])
  startTestDevice({ reportsPublicKey: await pemOf(publicKey) })
  const encrypted = await encryptStrings(TEXTS)
  expect(await Promise.all(encrypted.map(text => readAsReportsSite(text, privateKey)))).toEqual(TEXTS)
})

// The device from `beforeEach` was started without a `reportsPublicKey`, so encryption has to stop
// before it returns anything.
test('without a key of the reports site, nothing is sent in the clear', async () => {
  await expect(encryptStrings(TEXTS)).rejects.toThrow('reportsPublicKey')
})

async function pemOf(key: CryptoKey): Promise<string> {
  const der = new Uint8Array(await crypto.subtle.exportKey('spki', key))
  const lines = btoa(String.fromCharCode(...der)).match(/.{1,64}/g) ?? []
  return ['-----BEGIN PUBLIC KEY-----', ...lines, '-----END PUBLIC KEY-----', ''].join('\n')
}

/**
 * Undoes `encryptForReports` by position: bytes 0 to 255 are the wrapped key, 256 to 267 the
 * initialisation vector, the rest ciphertext and tag. The 256 holds only for an RSA key of 2048
 * bits, as the test creates it.
 */
async function readAsReportsSite(encrypted: string, privateKey: CryptoKey): Promise<string> {
  const bytes = Uint8Array.from(atob(encrypted), character => character.charCodeAt(0))
  const rawKey = await crypto.subtle.decrypt({ name: 'RSA-OAEP' }, privateKey, bytes.slice(0, 256))
  const key = await crypto.subtle.importKey('raw', rawKey, 'AES-GCM', false, ['decrypt'])
  const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: bytes.slice(256, 268) }, key, bytes.slice(268))
  return new TextDecoder().decode(text)
}
