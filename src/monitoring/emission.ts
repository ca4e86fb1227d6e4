import type { RecordLine } from '@/ui/RecordCard.vue'
import type { Period } from './period'
import { judge, type RuleName } from './rules'
import { askForRows } from './server'

export const measured = ['O2', 'NOX', 'SO2', 'DUST', 'NOX_ZS', 'SO2_ZS', 'DUST_ZS'] as const
export type Measured = (typeof measured)[number]

/** A reading of an emission point. */
export type EmissionRow = { RQSJ?: string } & Partial<Record<Measured, unknown>>

const labels: Record<Measured, string> = {
  O2: '氧气(%)',
  NOX: '氮氧化物(mg/Nm3)',
  SO2: '二氧化硫(mg/Nm3)',
  DUST: '烟尘(mg/Nm3)',
  NOX_ZS: '氮氧化物折算(mg/Nm3)',
  SO2_ZS: '二氧化硫折算(mg/Nm3)',
  DUST_ZS: '烟尘折算(mg/Nm3)',
}

export function emissionLines(
  point: string,
  row: EmissionRow,
  rules: { oxygen: RuleName; others: RuleName } = { oxygen: 'oxygen', others: 'emission' },
): RecordLine[] {
  return [
    ['VOC名称', point, 'blue'],
    ...measured.map((field): RecordLine => {
      const { text, red } = judge(field === 'O2' ? rules.oxygen : rules.others, row[field])
      return [labels[field], text, red ? 'red' : undefined]
    }),
    ['更新时间', row.RQSJ],
  ]
}

/** A page of a point's latest readings, or of those within a period. */
export const loadEmissions = (table: string, period: Period | undefined, pageNo: number) =>
  period
    ? askForRows<EmissionRow>('getBoilerHistoryPage', {
        ...{ tableName: `${table}_HISTORY`, ...period },
        ...{ interval: 90, pageSize: 10, pageNo },
      })
    : askForRows<EmissionRow>('getBoilerUpdate', { interval: 180, tableName: table, pageNo })

/** The readings as the page that draws them takes them: a missing value stands at 0. */
export function emissionSeries(point: string, rows: readonly EmissionRow[]) {
  const values = (field: Measured) =>
    rows.map((row) => Number(judge('emission', row[field]).text) || 0)
  return {
    vocname: point,
    voctimearray: rows.map(({ RQSJ }) => RQSJ ?? '2022-01-01 00:00:00'),
    voco2array: values('O2'),
    vocnoxarray: values('NOX'),
    vocso2array: values('SO2'),
    vocdustarray: values('DUST'),
    vocnoxzsarray: values('NOX_ZS'),
    vocso2zsarray: values('SO2_ZS'),
    vocdustzsarray: values('DUST_ZS'),
  }
}
