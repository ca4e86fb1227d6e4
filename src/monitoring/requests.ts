import { request } from '../shell/request'

/** The latest reading of a level gauge. Any field but the number may be missing. */
export interface LevelRow {
  LDYWJ_Id: string | number
  CreateDate?: string
  LDYWJ_Name?: string
  NumericalValue?: unknown
}

/** The same of a carbon disulfide point. */
export interface Cs2Row {
  DY_TESTId: string | number
  CreateDate?: string
  DYParamName?: string
  DYParamValue?: unknown
}

/** A reading as histories and the search for a gauge give it. */
export interface PastRow {
  CreateDate?: string
  name?: string
  NumericalValue?: unknown
  /** A second value of the same reading. */
  TJ?: unknown
}

export type Measured = 'O2' | 'NOX' | 'SO2' | 'DUST' | 'NOX_ZS' | 'SO2_ZS' | 'DUST_ZS'

/** A reading of an emission point. */
export type EmissionRow = { RQSJ?: string } & Partial<Record<Measured, unknown>>

export interface Alarm {
  AZDD?: string
  NOX_BJBZ?: unknown
  SO2_BJBZ?: unknown
  DUST_BJBZ?: unknown
  LASTSENDDT?: string
  BJXM?: string
}

const ask = <Field extends string>(name: string, ...fields: Field[]) =>
  request(`/hss/qelvSqlserver/${name}`, ...fields)

export const latestLevels = ask('getLDYWJUpdate', 'pageNo').gives<LevelRow[]>()
export const findLevel = ask('getLDYWJUpdateByLDYWJ_Id', 'id', 'pageSize', 'pageNo').gives<
  PastRow[]
>()
export const levelHistory = ask(
  'getLDYWJHistory',
  'id',
  'startTime',
  'endTime',
  'interval',
  'pageNo',
).gives<PastRow[]>()

export const latestCs2 = ask('getCS2Update', 'pageNo').gives<Cs2Row[]>()
export const findCs2 = ask('getCS2UpdateByCS2_Id', 'id', 'pageSize', 'pageNo').gives<Cs2Row[]>()
export const cs2History = ask('getCS2History', 'id', 'startTime', 'endTime').gives<PastRow[]>()

export const latestEmissions = ask('getBoilerUpdate', 'interval', 'tableName', 'pageNo').gives<
  EmissionRow[]
>()
export const emissionHistory = ask(
  'getBoilerHistoryPage',
  'tableName',
  'startTime',
  'endTime',
  'interval',
  'pageSize',
  'pageNo',
).gives<{ records?: EmissionRow[] }>()
export const listAlarms = ask('getAlarmPageByTableName', 'interval', 'tableName', 'pageNo').gives<{
  records?: Alarm[]
}>()

/** For the overview: all levels in one answer, all emissions in another. */
export const allLevels = ask('getAllOneMinute', 'userId').gives<{
  LDYWJ_Update?: LevelRow[]
  Test_CS2JC_Update?: Cs2Row[]
}>()
export const allEmissions = ask('getAllTenSeconds', 'userId').gives<Record<string, EmissionRow[]>>()
