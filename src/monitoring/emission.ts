import { http, recordsOf } from '@/shell/http'
import type { RecordLine } from '@/ui/RecordCard.vue'
import { askedFor, type Period } from './period'
import { emissionHistory, latestEmissions, type EmissionRow, type Measured } from './requests'
import { judge, numberOf, type Value } from './values'

interface Emission extends Value {
  /** The chart that draws it over time; values that name the same one share it. */
  curve: string
}

const rest = { unit: 'mg/Nm3', decimals: 2, limit: 0, above0: true } as const

/** What an emission point measures, by the server's names, in the order of the cards. */
export const emissions: Record<Measured, Emission> = {
  O2: {
    label: '氧气(%)',
    unit: '%',
    decimals: 2,
    limit: 22,
    least: true,
    rounded: true,
    above0: true,
    curve: 'VOC氧气',
  },
  NOX: { label: '氮氧化物(mg/Nm3)', ...rest, curve: 'VOC氮氧化物等' },
  SO2: { label: '二氧化硫(mg/Nm3)', ...rest, curve: 'VOC氮氧化物等' },
  DUST: { label: '烟尘(mg/Nm3)', ...rest, curve: 'VOC氮氧化物等' },
  NOX_ZS: { label: '氮氧化物折算(mg/Nm3)', ...rest, curve: 'VOC氮氧化物折算' },
  SO2_ZS: { label: '二氧化硫折算(mg/Nm3)', ...rest, curve: 'VOC二氧化硫折算' },
  DUST_ZS: { label: '烟尘折算(mg/Nm3)', ...rest, curve: '烟尘折算' },
}
export const measured = Object.keys(emissions) as Measured[]

/** What a card says of a reading, below the name of its point. The overview rounds only what is out of bounds. */
export const emissionLines = (row: EmissionRow, onOverview = false): RecordLine[] => [
  ...measured.map((field): RecordLine => {
    const { text, red } = judge(emissions[field], row[field])
    const { label } = emissions[field]
    return [label, onOverview && !red ? numberOf(row[field]) : text, red ? 'red' : undefined]
  }),
  ['更新时间', row.RQSJ],
]

/** A page of a point's latest readings, or of those within a period. */
export const loadEmissions = async (table: string, period: Period | undefined, pageNo: number) =>
  period
    ? recordsOf(
        await http.get(emissionHistory, {
          tableName: `${table}_HISTORY`,
          ...askedFor(period),
          ...{ interval: 90, pageSize: 10, pageNo },
        }),
      )
    : recordsOf(await http.get(latestEmissions, { interval: 180, tableName: table, pageNo }))
