import { FIGURE_WIDTH, type Figure, rgb, text } from '../pdfDocument'

/** Points in degrees, each as "longitude,latitude", with blanks between them. */
type Points = string

interface SketchMap {
  bounds: { west: number; east: number; south: number; north: number }
  land: readonly Points[]
  /** Coloured regions. Only their parts on land are drawn. */
  regions?: readonly { colour: string; outlines: readonly Points[] }[]
  rivers?: readonly Points[]
  /** The point at which each name begins. */
  labels: Record<string, Points>
}

/** Draws a map on a plain grid of longitudes and latitudes. */
export function sketchMap({ bounds, land, regions = [], rivers = [], labels }: SketchMap): Figure {
  const scale = FIGURE_WIDTH / (bounds.east - bounds.west)
  const height = Math.round((bounds.north - bounds.south) * scale)

  function project(point: string): [x: number, y: number] {
    const [longitude = 0, latitude = 0] = point.split(',').map(Number)
    return [Math.round((longitude - bounds.west) * scale), Math.round((latitude - bounds.south) * scale)]
  }

  const line = (points: Points) => points.split(' ').map((point, index) => `${project(point).join(' ')} ${index ? 'l' : 'm'}`)
  const areas = (outlines: readonly Points[]) => outlines.flatMap(outline => [...line(outline), 'h'])

  function label([name, point]: [string, Points]): string {
    const [x, y] = project(point)
    return text(name, 10, y, x)
  }

  const operators = [
    `1 j 1 J ${rgb('#d6ecf8')} rg 0 0 ${FIGURE_WIDTH} ${height} re f`,
    [`${rgb('#eef0d5')} rg 0.55 G 0.8 w`, ...areas(land), 'B'],
    ['q', ...areas(land), 'W n', ...regions.flatMap(({ colour, outlines }) => [`${rgb(colour)} rg`, ...areas(outlines), 'f']), 'Q'],
    rivers.flatMap(river => [`${rgb('#0369a1')} RG 1.8 w`, ...line(river), 'S']),
    ['0.1 g', ...Object.entries(labels).map(label)],
  ]
  return { height, operators: operators.flat().join('\n') }
}
