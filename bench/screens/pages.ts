/**
 * Adds the benchmark's pages to the app's page types, with the parameters that each takes.
 */
declare module '../../src/base/pages' {
  interface Pages {
    BenchmarkChapters: { subjectId: string }
    BenchmarkDatabase: Record<never, string>
    BenchmarkImports: Record<never, string>
    BenchmarkReports: Record<never, string>
    BenchmarkWork: Record<never, string>
    BenchmarkSync: Record<never, string>
    BenchmarkTest: Record<never, string>
  }
}

/**
 * Makes this a module, so that the declaration extends the existing one.
 */
export {}
