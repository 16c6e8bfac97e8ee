/** Every page with the values that it takes along. */
export interface Pages {
  // Start, sign-in, account
  splash: NoInput
  Login: NoInput
  /** Signed-in way to the modules that live on the web. */
  intermediate_page: NoInput
  // Dashboard
  DashboardNew: NoInput
  // Tests
  AssessmentsTests: NoInput
}

type NoInput = Record<never, string>

export type PageName = keyof Pages

/** A page's address: its name, and what it takes along as a query. */
export function pageAddress<Name extends PageName>(name: Name, input?: Pages[Name]): string {
  const query = new URLSearchParams(input).toString()
  return query ? `${name}?${query}` : name
}
