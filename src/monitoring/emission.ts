import { http, recordsOf } from '@/shell/http'
import type { RecordLine } from '@/ui/RecordCard.vue'
import { askedFor, type Period } from './period'
import { emissionHistory, latestEmissions, type EmissionRow } from './requests'
import { emissionValues, judgeEmission, type Measured } from './values'

const measured = Object.keys(emissionValues) as Measured[]

/** What a card says of a reading, below the name of its point. */
export const emissionLines = (row: EmissionRow, judge = judgeEmission): RecordLine[] => [
  ...measured.map((field): RecordLine => {
    const { text, red } = judge(emissionValues[field], row[field])
    return [emissionValues[field].label, text, red ? 'red' : undefined]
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
