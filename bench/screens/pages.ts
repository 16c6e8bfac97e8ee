declare module '../../src/base/pages' {
  interface Pages {
    BenchmarkChapters: { subjectId: string }
    BenchmarkDatabase: Record<never, string>
    BenchmarkSync: Record<never, string>
  }
}

/** Tells the benchmark when a page that was just drawn is on the screen. */
export function reportDrawn(): void {
  requestAnimationFrame(() => setTimeout(() => window.parent.postMessage({ drawnAt: performance.timeOrigin + performance.now() })))
}
