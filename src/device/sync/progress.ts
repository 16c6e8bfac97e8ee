/** How far several pieces of work have come, each in whole percent. The whole never goes back, though more work may join. */
export function progressTracker<Piece>() {
  const percents = new Map<Piece, number>()
  let overall = 0
  return {
    add(pieces: readonly Piece[]): void {
      for (const piece of pieces) percents.set(piece, 0)
    },
    /** Answers whether that is any news. */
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
