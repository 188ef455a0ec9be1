import type { EChartsOption } from 'echarts'

/** One thing that a chart shows and a reader can walk to. */
export interface ChartPoint {
  seriesIndex: number
  dataIndex: number
  /** Where it stands for the arrow keys: points of one series share a row, those of one category a column. */
  column: number
  row: number
  seriesName: string
  label: string
  value: number
}

function readField(source: unknown, field: string): unknown {
  return typeof source === 'object' && source !== null ? Reflect.get(source, field) : undefined
}

const toList = (value: unknown): unknown[] => (Array.isArray(value) ? value : value === undefined ? [] : [value])
const toText = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '')
const toNumber = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0)

const readCategories = (axis: unknown) => toList(readField(toList(axis)[0], 'data')).map(toText)

/** Every point of a settings record, in reading order. */
export function listChartPoints({
  series,
  xAxis,
  yAxis,
}: Pick<EChartsOption, 'series' | 'xAxis' | 'yAxis'>): ChartPoint[] {
  const columns = readCategories(xAxis)
  const rows = readCategories(yAxis)
  return toList(series).flatMap((item, seriesIndex) =>
    toList(readField(item, 'data')).map((datum, dataIndex) => {
      const value = readField(datum, 'value') ?? datum
      const point = { seriesIndex, dataIndex, seriesName: toText(readField(item, 'name')) }
      if (Array.isArray(value)) {
        const [column, row] = value.map(toNumber)
        const label = [columns[column ?? 0], rows[row ?? 0]].filter(Boolean).join('، ')
        return { ...point, column: column ?? 0, row: row ?? 0, label, value: toNumber(value[2]) }
      }
      const label = toText(readField(datum, 'name')) || (columns[dataIndex] ?? '')
      return { ...point, column: dataIndex, row: seriesIndex, label, value: toNumber(value) }
    }),
  )
}

const STEPS: Record<string, [columns: number, rows: number]> = {
  ArrowRight: [1, 0],
  ArrowLeft: [-1, 0],
  ArrowDown: [0, 1],
  ArrowUp: [0, -1],
}

/** Where a key leads: the next point in its direction, or the same one at the edge. Without a start, the first. */
export function walkChartPoints(
  points: ChartPoint[],
  from: ChartPoint | undefined,
  key: string,
): ChartPoint | undefined {
  if (key === 'Home') return points[0]
  if (key === 'End') return points.at(-1)
  const step = STEPS[key]
  if (!step) return undefined
  if (!from) return points[0]
  const [columns, rows] = step
  const ahead = points.filter((point) =>
    columns !== 0
      ? point.row === from.row && (point.column - from.column) * columns > 0
      : point.column === from.column && (point.row - from.row) * rows > 0,
  )
  const distance = (point: ChartPoint) => Math.abs(point.column - from.column) + Math.abs(point.row - from.row)
  return ahead.reduce((nearest, point) => (distance(point) < distance(nearest) ? point : nearest), ahead[0] ?? from)
}
