export interface Test {
  id: string
  title: string
  minutes: number
}
