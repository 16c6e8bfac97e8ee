/*
 * Runs stored paths through the check that decides whether a file's scripts may run, for both
 * storage roots and for URLs, "%20" and a missing leading slash.
 */
import { expect, test } from 'vitest'
import { isTrustedFile } from './trust'

// Folder names count only whole and at their fixed place below the root, so a match deeper in a
// reply's folder is refused.
test.each([
  ['/storage/BriselVelmonta/Class 7/index.html', true],
  ['file:///storage/Documents/BriselVelmonta/Class%207/index.html', true],
  ['storage/.QuilnRepository/.Resources/N12/index.html', true],
  ['/storage/.QuilnRepository/.Shared/N12/index.html', false],
  ['/storage/.QuilnRepository/.Extracted/reply/homework.html', false],
  ['/storage/.QuilnRepository/.Extracted/reply/storage/BriselVelmonta/homework.html', false],
  ['/storage/.QuilnRepository/.Extracted/.Resources/homework.html', false],
  ['/storage/BriselVelmonta2/index.html', false],
  ['/storage/.QuilnRepository/.Resources2/index.html', false],
  ['/storage/index.html', false],
])('%s is trusted: %s', (path, isTrusted) => {
  expect(isTrustedFile(path)).toBe(isTrusted)
})

test('a path cannot leave a trusted folder', () => {
  // The throw comes from `pathSegments`, before folders are compared.
  expect(() => isTrustedFile('/storage/BriselVelmonta/../.QuilnRepository/.Shared/index.html')).toThrow()
})
