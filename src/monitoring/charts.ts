import type { PageTaking } from '@/pages'
import type { NamedValue, Series } from '@/ui/charts'
import { emissionPoints } from './points'
import type { EmissionRow } from './requests'
import {
  cs2Values,
  deviceValues,
  emissionValues,
  judgeEmission,
  numberOf,
  type Measured,
} from './values'

/** What a list hands to a chart page: the lists of values, and words about them. `note` tells what is missing. */
export type ChartQuery = Record<
  `${string}rray` | 'wxyname' | 'vocname' | 'device' | 'measure' | 'time' | 'note',
  unknown
>
/** An address may name the page without it. */
type Query = Partial<ChartQuery>

interface Bars {
  title: string
  unit: string
  limit: number
  items: NamedValue[]
}

interface Curve {
  title: string
  unit: string
  limit?: number
  times: string[]
  series: Series[]
}

interface ChartPage {
  /** Where it depends on what is drawn. */
  title?: string
  caption?: string
  bars?: Bars[]
  curves?: Curve[]
}

const listOf = (given: unknown): unknown[] => (Array.isArray(given) ? given : [])
const texts = (given: unknown) => listOf(given).map((text) => String(text ?? ''))

/** A missing value arrives as nothing, or as the words that the list showed for it. */
const numbers = (given: unknown) => listOf(given).map((value) => numberOf(value) ?? null)

function bars(
  title: string,
  { unit, limit }: { unit: string; limit: number },
  names: unknown,
  values: unknown,
): Bars {
  const named = texts(names)
  const items = numbers(values).map((value, place) => ({ name: named[place] ?? '', value }))
  return { title, unit, limit, items }
}

/** Under which name a value's readings travel: `vocnoxzsarray`. */
const handedAs = (field: string) => `voc${field.replace('_', '').toLowerCase()}array` as const

/** The readings of an emission point as the page that draws them takes them. */
export const emissionSeries = (point: string, rows: readonly EmissionRow[]) => ({
  vocname: point,
  voctimearray: rows.map(({ RQSJ }) => RQSJ ?? '2022-01-01 00:00:00'),
  ...Object.fromEntries(
    Object.entries(emissionValues).map(([field, value]) => [
      handedAs(field),
      numbers(rows.map((row) => judgeEmission(value, row[field as Measured]).text)),
    ]),
  ),
})

/** Values that share a chart come last. */
function emissionCurves(query: Query): Curve[] {
  const curves = new Map<string, Curve>()
  for (const [field, { label, unit, curve }] of Object.entries(emissionValues)) {
    const title = `${curve}曲线图(单位:${unit})`
    const chart = curves.get(title) ?? { title, unit, times: texts(query.voctimearray), series: [] }
    const name = label.replace(`(${unit})`, '')
    chart.series.push({ name, values: numbers(query[handedAs(field)]) })
    curves.set(title, chart)
  }
  return [...curves.values()].sort((one, other) => one.series.length - other.series.length)
}

const asOf = (time: unknown) => (time ? `截至 ${String(time)}` : undefined)

/** The chart pages by their names. */
export const chartPages: Record<PageTaking<ChartQuery>, (query: Query) => ChartPage> = {
  levelBars: ({ wxyname = '', xxxrray, yyyarray, time }) => ({
    caption: asOf(time),
    bars: [
      bars(
        yyyarray ? `${wxyname}柱状图(单位:mm)` : '危险源曲线图',
        deviceValues.level,
        xxxrray,
        yyyarray,
      ),
    ],
  }),
  cs2Bars: (query) => ({
    caption: asOf(query.time),
    bars: Object.values(cs2Values).map((value) =>
      bars(
        `${value.bars}柱状图(单位:${value.unit})`,
        value,
        query[`${value.handedAs}xxxrray`],
        query[`${value.handedAs}yyyarray`],
      ),
    ),
  }),
  levelCurve({ wxyname, device, timearray, dataarray, measure = 'level' }) {
    const known = Object.entries(deviceValues).find(([name]) => name === measure)
    const { curve, unit, limit } = known?.[1] ?? deviceValues.unknown
    return {
      title: `${curve}曲线`,
      caption: device ? String(device) : undefined,
      curves: [
        {
          title: `${curve}曲线图${unit && `(单位:${unit})`}`,
          unit,
          // Where it is unknown what is measured, the limit may lie far off and press the curve flat.
          limit: unit ? limit : undefined,
          times: texts(timearray),
          series: [{ name: String(wxyname ?? curve), values: numbers(dataarray) }],
        },
      ],
    }
  },
  emissionCurve: (query) => ({
    caption: query.voctimearray ? String(query.vocname ?? '') : emissionPoints[0]?.name,
    curves: emissionCurves(query),
  }),
}
