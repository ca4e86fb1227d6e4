import type { PageName, PageTaking } from '@/pages'
import { http, recordsOf } from '@/shell/http'
import { drawing } from '@/ui/drawing'
import type { ChartQuery } from './charts'
import { askedFor, type Period } from './period'
import {
  fromCs2Past,
  fromCs2Row,
  fromLevelPast,
  fromLevelRow,
  type Device,
  type Reading,
} from './reading'
import { cs2History, findCs2, findLevel, latestCs2, latestLevels, levelHistory } from './requests'
import { cs2Values } from './values'

const firstTen = { pageSize: 10, pageNo: 1 }

/** What the history page hears: the device's number under the key of its kind, and its name. */
export type DeviceQuery = Record<`${string}id`, Reading['id']> & { name: string | undefined }

interface DeviceKind {
  name: string
  /** What one device is called before its number and its name. */
  device: string
  picture: string
  listPage: PageName
  /** What the search asks for. */
  sought: string
  historyPage: PageTaking<DeviceQuery>
  /** How the history page hears which device it is about. */
  idKey: `${string}id`
  latest: () => Promise<Reading[]>
  find: (id: string) => Promise<Reading[]>
  history: (device: Device, period: Period, pageNo: number) => Promise<Reading[]>
  /** Its history comes whole, not page by page. */
  historyIsWhole?: boolean
  /** The page that compares all devices, and what it is given. */
  barsPage: PageTaking<ChartQuery>
  bars: (readings: readonly Reading[]) => Partial<ChartQuery>
}

const levelGauges: DeviceKind = {
  name: '雷达液位',
  device: '液位',
  picture: drawing('ldyw'),
  listPage: 'levels',
  sought: '输入搜索的雷达液位计编号',
  historyPage: 'levelHistory',
  idKey: 'ldywid',
  latest: async () => recordsOf(await http.get(latestLevels, { pageNo: 1 })).map(fromLevelRow),
  async find(id) {
    const rows = recordsOf(await http.get(findLevel, { id, ...firstTen }))
    return rows.map((row) => fromLevelPast({ id }, row))
  },
  async history(device, period, pageNo) {
    const question = { id: device.id, ...askedFor(period), interval: 90, pageNo }
    const rows = recordsOf(await http.get(levelHistory, question))
    return rows.map((row) => fromLevelPast(device, row))
  },
  barsPage: 'levelBars',
  bars: (readings) => ({
    wxyname: '雷达液位',
    xxxrray: readings.map(({ name }) => name),
    yyyarray: readings.map(({ value }) => value),
  }),
}

const cs2Points: DeviceKind = {
  name: '二硫化碳',
  device: 'CS2',
  picture: drawing('elht'),
  listPage: 'cs2Points',
  sought: '输入搜索的二硫化碳计编号',
  historyPage: 'cs2History',
  idKey: 'elhtid',
  latest: async () => recordsOf(await http.get(latestCs2, { pageNo: 1 })).map(fromCs2Row),
  find: async (id) => recordsOf(await http.get(findCs2, { id, ...firstTen })).map(fromCs2Row),
  async history(device, period) {
    const rows = recordsOf(await http.get(cs2History, { id: device.id, ...askedFor(period) }))
    return rows.map((row) => fromCs2Past(device, row))
  },
  historyIsWhole: true,
  barsPage: 'cs2Bars',
  bars: (readings) =>
    Object.fromEntries(
      Object.entries(cs2Values).flatMap(([measure, { handedAs }]) => {
        const some = readings.filter((reading) => reading.measure === measure)
        return [
          [`${handedAs}xxxrray`, some.map(({ name }) => name)],
          [`${handedAs}yyyarray`, some.map(({ text }) => text)],
        ]
      }),
    ),
}

/** Which devices a page is about. A page that is in none of the kinds shows none. */
export function devicesOf(page: PageName): DeviceKind {
  const kind = [levelGauges, cs2Points].find((one) =>
    [one.listPage, one.historyPage].includes(page),
  )
  if (!kind) throw new Error(`devices.ts has no kind for the page ${page}`)
  return kind
}
