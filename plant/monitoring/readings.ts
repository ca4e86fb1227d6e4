import { day, hour } from '../dates.ts'
import { refuse, type Call } from '../plant.ts'

/** A device whose readings are a function of time, so that latest values, histories and alarms agree. */
export interface Device {
  id: number
  name: string
  /** Round this value it swings by `swing`. */
  usual: number
  swing: number
  /** For so many hours before the plant started, and since, it reads higher by `by`. */
  raised?: { hours: number; by: number }
  /** Its readings hold no value. */
  silent?: true
}

/** All devices send a reading this often. */
const everyMs = 10_000
const started = Date.now()

/** 0 to 1, the same for the same two numbers. */
function chance(seed: number, turn: number): number {
  const fraction = Math.sin(seed * 127.1 + turn * 311.7) * 43758.5453
  return fraction - Math.floor(fraction)
}

/** -1 to 1: two slow waves and a little noise. */
export function sway(seed: number, at: number): number {
  const turns = (at / hour) * 2 * Math.PI
  const waves = 0.6 * Math.sin(turns / 5 + seed) + 0.3 * Math.sin(turns / 1.3 + seed * 2)
  return waves + 0.2 * (chance(seed, Math.floor(at / everyMs)) - 0.5)
}

/** What the device reads at a moment; nothing while it is silent. */
export function readingOf({ id, usual, swing, raised, silent }: Device, at: number): number | null {
  if (silent) return null
  // It rises within twenty minutes.
  const rise = raised ? Math.min(1, Math.max(0, (at - started) / hour + raised.hours) * 3) : 0
  return Math.max(0, usual + swing * sway(id, at) + rise * (raised?.by ?? 0))
}

/** The moments of the readings between two, the newest first, every `interval`th of them. */
export function moments(from: number, to: number, interval = 1): number[] {
  const step = everyMs * interval
  const last = Math.floor(to / step)
  const count = last - Math.ceil(from / step) + 1
  return Array.from({ length: Math.max(0, count) }, (_, index) => (last - index) * step)
}

/** The moment of the latest reading. */
export const now = () => moments(Date.now() - 2 * everyMs, Date.now())[0]!

export const interval = (call: Call) => Math.max(1, Math.trunc(call.number('interval')))

/** What one history may hold: a week of every reading, a year of every ninetieth. */
const mostReadings = 70_000

/** Readings are kept for a year. */
export function period(call: Call, every: number): number[] {
  const [from, to] = ['startTime', 'endTime'].map((name) => {
    const text = call.text(name)
    const at = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(text) ? new Date(text).getTime() : NaN
    return Number.isNaN(at) ? refuse(`参数 ${name} 格式错误`) : at
  })
  const [first, last] = [Math.max(from!, Date.now() - 365 * day), Math.min(to!, Date.now())]
  if (last - first > mostReadings * every * everyMs) refuse('数据过多，请缩短查询时间')
  return moments(first, last, every)
}
