import { dateTime, day, hour } from '../dates.ts'
import { moments, sway } from './readings.ts'

type Measured = 'NOX' | 'SO2' | 'DUST'

interface EmissionPoint {
  table: string
  place: string
  /** Oxygen in percent; without it the point measures none. */
  oxygen?: number
  /** What it usually emits, in mg/Nm³, and from where on it raises an alarm. */
  usual: Record<Measured, number>
  standard: Record<Measured, number>
  /** Every so many hours one of its values is too high for most of an hour. */
  peak?: { hours: number; of: Measured }
}

const boiler = {
  oxygen: 6,
  usual: { NOX: 34, SO2: 18, DUST: 4.2 },
  standard: { NOX: 50, SO2: 35, DUST: 10 },
}
const exhaust = {
  oxygen: 20.4,
  usual: { NOX: 6, SO2: 3, DUST: 1.4 },
  standard: { NOX: 20, SO2: 10, DUST: 5 },
}
const border = {
  oxygen: 20.9,
  usual: { NOX: 0.04, SO2: 0.02, DUST: 0.08 },
  standard: { NOX: 0.12, SO2: 0.4, DUST: 1 },
}

/** The points by the names of their tables; no other name is ever looked up. */
const points: EmissionPoint[] = [
  { table: 'GLXQ', place: '热电厂1#2#锅炉烟囱', ...boiler, peak: { hours: 19, of: 'NOX' } },
  { table: 'GLXQ34', place: '热电厂3#锅炉烟囱', ...boiler, peak: { hours: 7, of: 'SO2' } },
  { table: 'GLXQ5', place: '热电厂4#锅炉烟囱', ...boiler },
  { table: 'GLXQ55', place: '热电厂5#锅炉烟囱', ...boiler, peak: { hours: 31, of: 'DUST' } },
  { table: 'VOCSGL1', place: '二动力锅炉房东烟道', ...boiler, peak: { hours: 23, of: 'NOX' } },
  { table: 'VOCSGL2', place: '二动力锅炉房西烟道', ...boiler, peak: { hours: 41, of: 'SO2' } },
  { table: 'VOCS2', place: '氨纶一车间废气排口', ...exhaust, peak: { hours: 13, of: 'DUST' } },
  { table: 'VOCS1', place: '氨纶二车间废气排口', ...exhaust },
  { table: 'VOCSDCJ', place: '东厂界监测站', ...border },
  { table: 'VOCSXCJ', place: '西厂界监测站', ...border },
  { table: 'VOCSAL5Q', place: '污水处理站除臭排口', ...exhaust, oxygen: undefined },
]
const latestTable = (point: EmissionPoint) => `ZXJC_${point.table}_SEC`

export const latestTables = new Map(points.map((point) => [latestTable(point), point]))
export const historyTables = new Map(
  points.map((point) => [`${latestTable(point)}_HISTORY`, point]),
)

function peaks(peak: EmissionPoint['peak'], at: number): boolean {
  return !!peak && (at / hour) % peak.hours < 0.8
}

function values({ usual, standard, peak }: EmissionPoint, at: number): Record<Measured, number> {
  const value = (of: Measured, index: number) => {
    const swayed = usual[of] * (1 + 0.25 * sway(index + usual.NOX + standard.DUST, at))
    return Number((peaks(peak, at) && peak?.of === of ? swayed + standard[of] : swayed).toFixed(3))
  }
  return { NOX: value('NOX', 1), SO2: value('SO2', 2), DUST: value('DUST', 3) }
}

export function emission(point: EmissionPoint, at: number) {
  const { NOX, SO2, DUST } = values(point, at)
  const converted = (value: number) => Number((value * 1.07).toFixed(3))
  return {
    RQSJ: dateTime(at),
    O2: point.oxygen ? Number((point.oxygen + 0.4 * sway(9, at)).toFixed(3)) : null,
    ...{ NOX, SO2, DUST },
    ...{ NOX_ZS: converted(NOX), SO2_ZS: converted(SO2), DUST_ZS: converted(DUST) },
  }
}

const names: Record<Measured, string> = { NOX: '氮氧化物', SO2: '二氧化硫', DUST: '烟尘' }

/** What was too high within the last ten days, the newest first: one record for each peak. */
export function alarms(point: EmissionPoint, interval: number) {
  const now = Date.now()
  const times = moments(now - 10 * day, now, interval)
  const { standard, peak, place } = point
  return times
    .filter((at, index) => peaks(peak, at) && !peaks(peak, times[index + 1] ?? 0))
    .map((at) => {
      const of = peak!.of
      const value = values(point, at)[of]
      return {
        AZDD: place,
        NOX_BJBZ: standard.NOX,
        SO2_BJBZ: standard.SO2,
        DUST_BJBZ: standard.DUST,
        LASTSENDDT: dateTime(at),
        BJXM: `${names[of]} ${value.toFixed(2)} mg/Nm3，超过报警标准 ${standard[of]} mg/Nm3`,
      }
    })
}
