/** Returns a function that runs jobs of the same key one after another, in the order of the calls, whether they fail or not. */
export function keyedQueue() {
  const lastJobs = new Map<string, Promise<unknown>>()
  return <Result>(key: string, job: () => Promise<Result>): Promise<Result> => {
    const run = (lastJobs.get(key) ?? Promise.resolve()).then(job, job)
    lastJobs.set(key, run)
    return run
  }
}
