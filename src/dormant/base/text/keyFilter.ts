const SHIFT = 16

/** Backspace, space and "=", ",", "-", ".". */
const UNSHIFTED_SIGNS = [8, 32, 187, 188, 189, 190]

/** "@", "%", ":", "_", "?". */
const SHIFTED_SIGNS = [50, 53, 186, 189, 191]

let prevCode: number | undefined

/** Returns true if the key is allowed, despite the name. A key counts as shifted if the call before was for the shift key. */
export function isInvalidvalidChars(keyCode: number): boolean {
  const isShifted = prevCode === SHIFT
  prevCode = keyCode
  const isLetter = keyCode >= 65 && keyCode <= 90
  const isDigit = keyCode >= 48 && keyCode <= 57
  return isLetter || (isShifted ? SHIFTED_SIGNS.includes(keyCode) : isDigit || UNSHIFTED_SIGNS.includes(keyCode))
}
