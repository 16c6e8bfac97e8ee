import { writeFileToSDCard } from './files'

/** Appends to the device's log file how long a step has taken since `start`, a reading of `Date.now()`. */
export function calcTimeTaken(label: string, start: number): void {
  void writeFileToSDCard(`${label} -- Execution time: ${Date.now() - start}`)
}
