/** Keeps the screen on: a locked phone suspends the app. Answers with the way to let it go. Some browsers cannot, or may not. */
export function keepScreenOn(): () => void {
  let isWanted = true
  let lock: WakeLockSentinel | undefined

  // The browser lets go by itself when the app goes to the back.
  async function hold(): Promise<void> {
    if (document.visibilityState === 'hidden') return
    lock = await navigator.wakeLock?.request('screen').catch(() => undefined)
    if (!isWanted) await lock?.release()
  }

  document.addEventListener('visibilitychange', hold)
  void hold()
  return () => {
    isWanted = false
    document.removeEventListener('visibilitychange', hold)
    void lock?.release()
  }
}
