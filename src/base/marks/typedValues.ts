import type { ColumnName } from '../schema/schema'
import { ASCIIToString, StringToASCII } from '../text/text'

interface TypedValue {
  column: WorkColumn
  /** Whether the teacher has typed this value, in a row that waits. The school keeps its own value otherwise. */
  flag: WorkColumn
  toStored(text: string | null): string
  toInput(stored: string | null): string
}

type WorkColumn = ColumnName<'AssignmentReportUserDetails'> & ColumnName<'LabActivityReportUserDetails'>

const withTwoDecimals = (marks: string | null) => (marks ? Number(marks).toFixed(2) : '')

/** What the teacher types for a student's assignment or lab activity. The form, saving, sending and discarding loop over this table. */
export const typedValues = {
  marks: { column: 'MarksSecured', flag: 'MarksWaiting', toStored: withTwoDecimals, toInput: withTwoDecimals },
  remarks: { column: 'Remarks', flag: 'RemarksWaiting', toStored: StringToASCII, toInput: ASCIIToString },
} as const satisfies Record<string, TypedValue>

export type ValueName = keyof typeof typedValues

export type ValueTexts = Record<ValueName, string>

export const valueNames = Object.keys(typedValues) as ValueName[]

/** Builds a text for each value. */
export const textsOf = (textOf: (value: ValueName) => string) =>
  Object.fromEntries(valueNames.map(value => [value, textOf(value)])) as ValueTexts
