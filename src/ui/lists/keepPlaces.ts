/** Puts rows that are new on the list last, so that no other moves while the teacher is about to tap. */
export function keepPlaces<Row extends { id: string }>(rows: readonly Row[], shown: readonly Row[] = []): Row[] {
  const places = new Map(shown.map(({ id }, place) => [id, place]))
  const placeOf = ({ id }: Row) => places.get(id) ?? shown.length
  return rows.toSorted((one, other) => placeOf(one) - placeOf(other))
}
