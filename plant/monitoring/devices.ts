import { hour } from '../dates.ts'

/** A device whose readings are a function of time, so that latest values, histories and alarms agree. */
export interface Device {
  id: number
  name: string
  /** Round this value it swings by `swing`. */
  usual: number
  swing: number
  /** For so many hours before the plant started, and since, it reads higher by `by`. */
  raised?: { hours: number; by: number }
  /** For so many hours its readings have held no value. */
  silent?: number
  /** For so many hours it has sent no reading at all. */
  stopped?: number
}

/** All devices send a reading this often. */
export const everyMs = 10_000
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
  if (silent && at > started - silent * hour) return null
  // It rises within twenty minutes.
  const rise = raised ? Math.min(1, Math.max(0, (at - started) / hour + raised.hours) * 3) : 0
  return Math.max(0, usual + swing * sway(id, at) + rise * (raised?.by ?? 0))
}

/** When the device sent its last reading, if it has stopped. */
export const lastOf = ({ stopped }: Device) =>
  stopped ? Math.floor((started - stopped * hour) / everyMs) * everyMs : Infinity

/** The moments of the readings between two, the newest first, every `interval`th of them. */
export function moments(from: number, to: number, interval = 1): number[] {
  const step = everyMs * interval
  const last = Math.floor(to / step)
  const count = last - Math.ceil(from / step) + 1
  return Array.from({ length: Math.max(0, count) }, (_, index) => (last - index) * step)
}

const gauge = (id: number, name: string, usual: number, more: Partial<Device> = {}): Device => ({
  ...{ id, name, usual, swing: 90 },
  ...more,
})

/** Levels in the pits and tanks of the acid and alkali pump station, in mm. */
export const levelGauges: Device[] = [
  gauge(1, '1#浓硫酸储罐', 720),
  gauge(2, '2#浓硫酸储罐', 640),
  gauge(3, '3#浓硫酸储罐', 780, { raised: { hours: 1.6, by: 330 } }),
  gauge(4, '4#浓硫酸储罐', 510),
  gauge(5, '1#稀硫酸中间罐', 430),
  gauge(6, '2#稀硫酸中间罐', 560),
  gauge(7, '1#液碱储罐', 810),
  gauge(8, '2#液碱储罐', 690),
  gauge(9, '3#液碱储罐', 620, { silent: 5 }),
  gauge(10, '4#液碱储罐', 750),
  gauge(11, '碱液调配罐', 480),
  gauge(12, '碱液回收罐', 390),
  gauge(13, '酸浴循环槽东', 830),
  gauge(14, '酸浴循环槽西', 860, { raised: { hours: 7, by: 260 } }),
  gauge(15, '酸浴高位槽', 700),
  gauge(16, '硫酸锌溶解槽', 340),
  gauge(17, '卸酸地槽', 270),
  gauge(18, '卸碱地槽', 310, { stopped: 52 }),
  gauge(19, '酸站事故池', 150, { swing: 30 }),
  gauge(20, '碱站事故池', 120, { swing: 30 }),
  gauge(21, '中和池', 580),
  gauge(22, '次氯酸钠储罐', 650),
  gauge(23, '软水箱', 880, { swing: 60 }),
  gauge(24, '酸碱泵站集水坑', 220),
]

const detector = { usual: 0.03, swing: 0.03 }

/** Carbon disulfide: gas detectors in ppm, tank levels in mm. What a point measures shows in its name. */
export const cs2Points: Device[] = [
  gauge(101, 'CS2库区东侧气体检测', 0, detector),
  gauge(102, 'CS2库区西侧气体检测', 0, { ...detector, raised: { hours: 0.9, by: 0.21 } }),
  gauge(103, 'CS2卸车台气体检测', 0, detector),
  gauge(104, 'CS2计量间气体检测', 0, detector),
  gauge(105, '黄化车间一层气体检测', 0, { usual: 0.05, swing: 0.03 }),
  gauge(106, '黄化车间二层气体检测', 0, { ...detector, silent: 2 }),
  gauge(107, 'CS2回收冷凝器气体检测', 0, { usual: 0.06, swing: 0.03 }),
  gauge(201, 'CS2一号储罐液位', 3900, { swing: 500 }),
  gauge(202, 'CS2二号储罐液位', 4600, { swing: 200, raised: { hours: 3, by: 700 } }),
  gauge(203, 'CS2三号储罐液位', 2800, { swing: 600 }),
  gauge(204, 'CS2计量罐液位', 860, { swing: 80 }),
  gauge(301, 'CS2储罐水封温度', 16, { swing: 2 }),
]
