import { drawing } from '@/ui/drawing'
import {
  fromCs2Past,
  fromCs2Row,
  fromLevelPast,
  fromLevelRow,
  type Cs2Row,
  type LevelRow,
  type Measure,
  type PastRow,
  type Reading,
} from './reading'
import { askForRows } from './server'

const latest = { pageNo: 1 }
const firstTen = { pageSize: 10, pageNo: 1 }

interface DeviceKind {
  name: string
  picture: string
  listTitle: string
  historyTitle: string
  /** What the search asks for. */
  sought: string
  historyPage: string
  /** How the history page hears which device it is about. */
  idKey: string
  latest: () => Promise<Reading[]>
  find: (id: string) => Promise<Reading[]>
  history: (
    id: string,
    period: { startTime: string; endTime: string },
    pageNo: number,
  ) => Promise<Reading[]>
  /** Its history comes whole, not page by page. */
  historyIsWhole?: boolean
  /** The page that compares all devices, and what it is given. */
  barsPage: string
  bars: (readings: readonly Reading[]) => object
}

export const levelGauges: DeviceKind = {
  name: '雷达液位',
  picture: drawing('ldyw'),
  listTitle: '雷达液位列表',
  historyTitle: '雷达液位详情',
  sought: '输入搜索的雷达液位计编号',
  historyPage: 'ldywinfo',
  idKey: 'ldywid',
  latest: async () => (await askForRows<LevelRow>('getLDYWJUpdate', latest)).map(fromLevelRow),
  async find(id) {
    const rows = await askForRows<PastRow>('getLDYWJUpdateByLDYWJ_Id', { id, ...firstTen })
    return rows.map((row) => fromLevelPast(id, row))
  },
  async history(id, period, pageNo) {
    const rows = await askForRows<PastRow>('getLDYWJHistory', {
      id,
      ...period,
      interval: 90,
      pageNo,
    })
    return rows.map((row) => fromLevelPast(id, row))
  },
  barsPage: 'wxyzztecha',
  bars: (readings) => ({
    wxyname: '雷达液位',
    xxxrray: readings.map(({ name }) => name),
    yyyarray: readings.map(({ value }) => value),
  }),
}

/** A history holds every reading; so many of them are passed over each time. */
const cs2Interval = 180

export const cs2Points: DeviceKind = {
  name: '二硫化碳',
  picture: drawing('elht'),
  listTitle: '二硫化碳列表',
  historyTitle: '二硫化碳详情',
  sought: '输入搜索的二硫化碳计编号',
  historyPage: 'elhtinfo',
  idKey: 'elhtid',
  latest: async () => (await askForRows<Cs2Row>('getCS2Update', latest)).map(fromCs2Row),
  find: async (id) =>
    (await askForRows<Cs2Row>('getCS2UpdateByCS2_Id', { id, ...firstTen })).map(fromCs2Row),
  async history(id, period) {
    const rows = await askForRows<PastRow>('getCS2History', { id, ...period })
    return rows
      .filter((_, position) => position % cs2Interval === 0)
      .map((row) => fromCs2Past(id, row))
  },
  historyIsWhole: true,
  barsPage: 'elhtzztecha',
  bars(readings) {
    const of = (measure: Measure) => readings.filter((reading) => reading.measure === measure)
    const names = (some: Reading[]) => some.map(({ name }) => name)
    const values = (some: Reading[]) => some.map(({ text }) => text)
    return {
      ppmxxxrray: names(of('gas')),
      ppmyyyarray: values(of('gas')),
      mmxxxrray: names(of('cs2Level')),
      mmyyyarray: values(of('cs2Level')),
    }
  },
}
