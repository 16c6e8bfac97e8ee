/** Tracks the progress of several tasks in whole percent. The overall value never decreases, even when tasks are added. */
export function progressTracker<Piece>() {
  const percents = new Map<Piece, number>()
  let overall = 0
  return {
    /** Expects these pieces, in place of any that have not begun. */
    expect(pieces: readonly Piece[]): void {
      for (const [piece, percent] of percents) if (percent === 0) percents.delete(piece)
      for (const piece of pieces) percents.set(piece, 0)
    },
    /** Returns whether the value changed. */
    set(piece: Piece, percent: number): boolean {
      const whole = Math.floor(percent)
      if (percents.get(piece) === whole) return false
      percents.set(piece, whole)
      const sum = [...percents.values()].reduce((all, one) => all + one, 0)
      overall = Math.max(overall, Math.floor(sum / percents.size))
      return true
    },
    overall: () => overall,
    each: (): readonly [Piece, percent: number][] => [...percents],
  }
}
