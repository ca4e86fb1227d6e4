import { computed, onScopeDispose, ref, watch } from 'vue'
import { serverTime } from '@/shell/serverTime'
import { noData, shown } from '@/ui/shown'
import { limitOf, type Reading } from './reading'

/** For so long a reading tells how things stand: the rows of some histories lie a quarter of an hour apart. */
const currentFor = 30 * 60_000

const momentOf = (time: string) => Date.parse(time.replace(' ', 'T'))

/** Whether it tells how things stand now. A reading from the future has a wrong time, and may be old. */
export const isCurrent = ({ time }: Pick<Reading, 'time'>, now: number) =>
  Math.abs(momentOf(time) - now) < currentFor

/** The time at the server while readings are on screen. It goes on while the phone sleeps. */
export function useNow(readings: () => unknown) {
  const now = ref(NaN)
  let behind = NaN
  const count = () => (now.value = Math.max(serverTime(), Date.now() + behind))
  const arrived = () => {
    behind = serverTime() - Date.now()
    count()
  }
  watch(readings, arrived, { immediate: true })
  const timer = setInterval(count, 1000)
  onScopeDispose(() => clearInterval(timer))
  return now
}

const hasValue = ({ text }: Reading) => text !== noData

export const nameOf = ({ name, id }: Reading) => shown(name || id)
export const lastRead = ({ time }: Reading) => (time ? `最近读数 ${time.slice(0, 16)}` : '没有时间')

/** Which devices are out of bounds, and of which nothing is known now. */
export function standingOf(readings: readonly Reading[], now: number) {
  const current = readings.filter((reading) => hasValue(reading) && isCurrent(reading, now))
  const out = readings.filter(({ red }) => red)
  const unknown = readings.filter((reading) => !reading.red && !current.includes(reading))
  const named = unknown.map((reading) => {
    return `${nameOf(reading)}（${hasValue(reading) ? lastRead(reading) : noData}）`
  })
  const times = (current.length ? current : readings.filter(hasValue))
    .map(({ time }) => time)
    .sort()
  return {
    current,
    out,
    /** No current reading is older; where there is none, no reading is newer. */
    time: current.length ? times[0] : times.at(-1),
    limits: [...new Set(current.map(limitOf))].join(' / '),
    doubt: !current.length
      ? '现在的情况未知'
      : unknown.length
        ? `${unknown.length}个情况未知：${named.join('、')}`
        : undefined,
  }
}
export type Standing = ReturnType<typeof standingOf>

export function useStanding(readings: () => readonly Reading[]) {
  const now = useNow(readings)
  return computed(() => standingOf(readings(), now.value))
}
