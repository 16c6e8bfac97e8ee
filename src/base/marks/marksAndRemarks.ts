const MAXIMUM_REMARKS_LENGTH = 250

/** Whether the text contains only characters that the platform accepts in remarks. True for an empty text. */
export const checkAlplaNumeric = (text: string) => /^[A-Za-z0-9 _!@#$%^&*()]*$/.test(text)

/** Returns the validation message for remarks, or undefined if they are valid. */
export function remarksProblem(remarks: string): string | undefined {
  if (!checkAlplaNumeric(remarks)) return 'Please enter valid remarks'
  if (remarks.length > MAXIMUM_REMARKS_LENGTH) return 'Remarks should be less than 250 characters'
}

/** Returns the validation message for marks, or undefined if they are valid. Empty marks are valid; an unknown total sets no maximum. */
export function marksProblem(marks: string, totalMarks: string | null): string | undefined {
  if (!/^\d*\.?\d{0,2}$/.test(marks)) return 'Only Numbers with two decimal places are allowed'
  if (Number.parseFloat(marks) > Number.parseFloat(totalMarks ?? '')) return 'Cannot enter more than maximum marks'
}
