/** Keeps the screen on where the browser allows it, since a locked phone suspends the app. Returns the function that releases the lock. */
export function keepScreenOn(): () => void {
  let isWanted = true
  let lock: WakeLockSentinel | undefined

  // The browser releases the lock in the background, so it is requested again on return.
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
