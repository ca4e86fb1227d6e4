import type { NamedValue, Series } from '@/ui/charts'
import { emissionPoints } from './points'
import { measures, type Measure } from './reading'

/** What a list hands to a chart page. An address may name the page without it. */
type Query = Partial<Record<string, unknown>>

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
  title: string
  caption?: string
  bars?: Bars[]
  curves?: Curve[]
}

const listOf = (given: unknown): unknown[] => (Array.isArray(given) ? given : [])
const texts = (given: unknown) => listOf(given).map((text) => String(text ?? ''))

/** A missing value arrives as nothing, or as the words that the list showed for it. */
const numbers = (given: unknown) =>
  listOf(given).map((value) =>
    value === null || value === '' || Number.isNaN(Number(value)) ? null : Number(value),
  )

function bars(title: string, measure: Measure, names: unknown, values: unknown): Bars {
  const { unit, limit } = measures[measure]
  const named = texts(names)
  const items = numbers(values).map((value, place) => ({ name: named[place] ?? '', value }))
  return { title, unit, limit, items }
}

function emissions(query: Query): ChartPage {
  const times = texts(query.voctimearray)
  const curve = (title: string, unit: string, ...lines: [name: string, key: string][]): Curve => ({
    title: `${title}(单位:${unit})`,
    unit,
    times,
    series: lines.map(([name, key]) => ({ name, values: numbers(query[key]) })),
  })
  return {
    title: 'VOC曲线',
    caption: query.voctimearray ? String(query.vocname ?? '') : emissionPoints[0]?.name,
    curves: [
      curve('VOC氧气曲线图', '%', ['氧气', 'voco2array']),
      curve('VOC氮氧化物折算曲线图', 'mg/Nm3', ['氮氧化物折算', 'vocnoxzsarray']),
      curve('VOC二氧化硫折算曲线图', 'mg/Nm3', ['二氧化硫折算', 'vocso2zsarray']),
      curve('烟尘折算曲线图', 'mg/Nm3', ['烟尘折算', 'vocdustzsarray']),
      curve(
        'VOC氮氧化物等曲线图',
        'mg/Nm3',
        ['氮氧化物', 'vocnoxarray'],
        ['二氧化硫', 'vocso2array'],
        ['烟尘', 'vocdustarray'],
      ),
    ],
  }
}

const asOf = (time: unknown) => (time ? `截至 ${String(time)}` : undefined)

/** The chart pages by their names. */
export const chartPages: Record<string, (query: Query) => ChartPage> = {
  wxyzztecha: ({ wxyname = '', xxxrray, yyyarray, time }) => ({
    title: '危险源柱状图',
    caption: asOf(time),
    bars: [
      bars(yyyarray ? `${wxyname}柱状图(单位:mm)` : '危险源曲线图', 'level', xxxrray, yyyarray),
    ],
  }),
  elhtzztecha: ({ ppmxxxrray, ppmyyyarray, mmxxxrray, mmyyyarray, time }) => ({
    title: '二硫化碳柱状图',
    caption: asOf(time),
    bars: [
      bars('CS2气体检测柱状图(单位:ppm)', 'gas', ppmxxxrray, ppmyyyarray),
      bars('CS2液位柱状图(单位:mm)', 'cs2Level', mmxxxrray, mmyyyarray),
    ],
  }),
  wxyqxecha({ wxyname, device, timearray, dataarray, measure }) {
    const { unit, limit } = measures[measure as Measure] ?? measures.level
    const name = unit === 'ppm' ? '二硫化碳' : '雷达液位'
    return {
      title: `${name}曲线`,
      caption: device ? String(device) : undefined,
      curves: [
        {
          title: `${name}曲线图(单位:${unit})`,
          unit,
          limit,
          times: texts(timearray),
          series: [{ name: String(wxyname ?? name), values: numbers(dataarray) }],
        },
      ],
    }
  },
  vocqxecha: emissions,
}
