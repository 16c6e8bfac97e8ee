import { circleChart } from '../../../ui/charts/circleChart'

// Charts of earlier report pages.

interface Region {
  region: string
  value: number
}

const doughnut = (label: string, palette: readonly string[]) => (data: readonly Region[]) => {
  const total = data.reduce((sum, { value }) => sum + value, 0) || 1
  const segments = data.map(({ region, value }, index) => ({
    label: region,
    value,
    colour: palette[index % palette.length] ?? '',
    text: `${Math.round((100 * value) / total)}%`,
  }))
  return circleChart({ label, segments, hasHole: true })
}

export const plotResultPieChart = doughnut('Results', ['#3AB54A', '#FF4200', '#F0A52E'])

export const plotSubmissionStatusPieChart = doughnut('Submissions', ['#2E87C1', '#F0A52E'])

/** Paints a percentage on the segment of a canvas pie that lies at `angle`, in radians. Segments of 10% or less get no label. */
export function drawSegmentLabel(context: CanvasRenderingContext2D, angle: number, percent: number): void {
  if (percent <= 10) return
  const { width, height } = context.canvas
  const isLong = String(percent).length > 3
  context.save()
  context.translate(width / 2, height / 2)
  context.rotate(angle)
  Object.assign(context, { fillStyle: 'white', textAlign: 'left', font: `${Math.floor(height / 14)}pt Helvetica` })
  context.fillText(`${isLong ? percent.toFixed(2) : percent}%`, Math.floor(width / 2) - (isLong ? 51 : 40), Math.floor(height * 0.05))
  context.restore()
}
