import type { RecordLine } from '@/ui/RecordCard.vue'
import type { ChartQuery } from './charts'
import type { EmissionRow, Measured } from './requests'
import { numberOf } from './values'

/** What an emission point measures, in the order of the cards. */
const labels: [field: Measured, label: string][] = [
  ['O2', '氧气(%)'],
  ['NOX', '氮氧化物(mg/Nm3)'],
  ['SO2', '二氧化硫(mg/Nm3)'],
  ['DUST', '烟尘(mg/Nm3)'],
  ['NOX_ZS', '氮氧化物折算(mg/Nm3)'],
  ['SO2_ZS', '二氧化硫折算(mg/Nm3)'],
  ['DUST_ZS', '烟尘折算(mg/Nm3)'],
]

type Judge = (value: number, field: Measured) => { text: string | number; red: boolean }

/** As the list of a point shows a value: at 0 and below nothing was measured. */
export const inList: Judge = (value, field) => {
  const text = value > 0 ? value.toFixed(2) : '0'
  return { text, red: value > 0 && (field !== 'O2' || Number(text) < 22) }
}

/** As the overview shows it: what is not red stands as it was sent. */
export const onOverview: Judge = (value, field) => {
  const red = field === 'O2' ? value < 22 : value > 0
  return { text: red ? value.toFixed(2) : value, red }
}

/** What a card says of a reading, below the name of its point. */
export const emissionLines = (row: EmissionRow, judge: Judge): RecordLine[] => [
  ...labels.map(([field, label]): RecordLine => {
    const value = numberOf(row[field])
    if (value === undefined) return [label, value]
    const { text, red } = judge(value, field)
    return [label, text, red ? 'red' : undefined]
  }),
  ['更新时间', row.RQSJ],
]

/** The readings as the chart page takes them. */
export const emissionSeries = (rows: readonly EmissionRow[]): Partial<ChartQuery> => ({
  voctimearray: rows.map(({ RQSJ }) => RQSJ ?? '2022-01-01 00:00:00'),
  ...Object.fromEntries(
    labels.map(([field]) => [
      `voc${field.replace('_', '').toLowerCase()}array`,
      rows.map((row) => {
        const value = numberOf(row[field])
        return value === undefined ? null : Number(inList(value, field).text)
      }),
    ]),
  ),
})
