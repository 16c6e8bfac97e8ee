import { spawnSync } from 'node:child_process'
import type { Reporter, TestModule, TestSpecification } from 'vitest/node'

/** Longer than any test may take. */
const SILENCE = 5 * 60_000

/**
 * The time limits of tests run in their browser. If that stops answering, or a test loses Vitest's messages, Vitest waits for ever. After five
 * minutes without a result, this names the files that have not passed and tests them once more in a new run, or all files if none is left.
 */
export class StuckRun implements Reporter {
  private readonly notPassed = new Set<string>()
  private hasFailure = false
  private alarm?: NodeJS.Timeout

  onTestRunStart(files: readonly TestSpecification[]) {
    for (const { moduleId } of files) this.notPassed.add(moduleId)
    this.wait()
  }

  onTestCaseResult() {
    this.wait()
  }

  onTestModuleEnd(file: TestModule) {
    if (file.ok()) this.notPassed.delete(file.moduleId)
    else this.hasFailure = true
    this.wait()
  }

  onTestRunEnd() {
    clearTimeout(this.alarm)
  }

  private wait() {
    clearTimeout(this.alarm)
    this.alarm = setTimeout(() => this.startAnew(), SILENCE)
  }

  private startAnew() {
    const files = [...this.notPassed]
    console.error(`\nNo result for five minutes. Not passed so far:\n${files.join('\n') || 'none, but the run does not end'}`)
    if (process.env.IS_SECOND_RUN) process.exit(1)
    const { status } = spawnSync(process.execPath, [process.argv[1] ?? '', 'run', ...files], {
      stdio: 'inherit',
      env: { ...process.env, IS_SECOND_RUN: 'yes' },
    })
    process.exit(this.hasFailure ? 1 : (status ?? 1))
  }
}
