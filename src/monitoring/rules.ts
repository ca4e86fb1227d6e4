import { noData } from '@/ui/shown'

/** A value as the screen shows it, red when it is out of bounds. */
export interface Judged {
  text: string
  red: boolean
}

interface Rule {
  text: (value: number, sent: unknown) => string
  red: (value: number) => boolean
}

/** So many decimals, without a minus before a zero. */
const fixed = (digits: number) => (value: number) =>
  Number.isNaN(value) ? noData : value.toFixed(digits).replace(/^-(?=[0.]+$)/, '')

const whole = fixed(0)
const twoDecimals = fixed(2)
const above = (limit: number) => (value: number) => value > limit

export const limits = { level: 1000, gas: 0.1, cs2Level: 5000 }

/** Some limits hold for the value as it is shown, others for the value as it was measured. */
const rules = {
  /** The level in a tank or pit, mm. */
  level: { text: whole, red: above(limits.level) },
  /** Carbon disulfide in the air, ppm. */
  gas: { text: twoDecimals, red: (value) => Number(twoDecimals(value)) > limits.gas },
  /** The level of carbon disulfide in its tanks, mm. */
  cs2Level: { text: whole, red: (value) => Number(whole(value)) > limits.cs2Level },
  oxygen: {
    text: (value) => (value > 0 ? twoDecimals(value) : '0'),
    red: (value) => value > 0 && Number(twoDecimals(value)) < 22,
  },
  emission: { text: (value) => (value > 0 ? twoDecimals(value) : '0'), red: above(0) },
  alarmStandard: { text: (value, sent) => (value > 0 ? String(sent) : '0'), red: above(0) },
  overviewCs2: { text: (value) => (value > 0 ? whole(value) : noData), red: above(1000) },
  overviewOxygen: {
    text: (value) => (value < 22 ? twoDecimals(value) : String(value)),
    red: (value) => value < 22,
  },
  overviewEmission: {
    text: (value) => (value > 0 ? twoDecimals(value) : String(value)),
    red: above(0),
  },
} satisfies Record<string, Rule>

export type RuleName = keyof typeof rules

/** The server sends numbers, numeric texts, or nothing. */
export function judge(rule: RuleName, value: unknown): Judged {
  if (value === undefined || value === null || value === '') return { text: noData, red: false }
  const number = Number(value)
  return { text: rules[rule].text(number, value), red: rules[rule].red(number) }
}
