const MAXIMUM_REMARKS_LENGTH = 250

/** Whether a text holds only what the platform accepts in remarks. An empty text does. */
export const checkAlplaNumeric = (text: string) => /^[A-Za-z0-9 _!@#$%^&*()]*$/.test(text)

/** What the teacher has to be told about the remarks; nothing when they are good. */
export function remarksProblem(remarks: string): string | undefined {
  if (!checkAlplaNumeric(remarks)) return 'Please enter valid remarks'
  if (remarks.length > MAXIMUM_REMARKS_LENGTH) return 'Remarks should be less than 250 characters'
}

/** What the teacher has to be told about the marks; nothing when they are good. An empty field is, and so is any value while the total is unknown. */
export function marksProblem(marks: string, totalMarks: string | null): string | undefined {
  if (!/^\d*\.?\d{0,2}$/.test(marks)) return 'Only Numbers with two decimal places are allowed'
  if (Number.parseFloat(marks) > Number.parseFloat(totalMarks ?? '')) return 'Cannot enter more than maximum marks'
}
