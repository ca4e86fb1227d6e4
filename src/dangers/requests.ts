import { request } from '../shell/request'

/** One entry of a dictionary that dangers are classified by. */
export interface DictEntry {
  id: string | number
  name: string
}

/** Only subclasses have a parent, their main class. */
const listDictionary = (path: string) => request(path, 'parentId').gives<DictEntry[]>()
export const listAccidentTypes = listDictionary('/dp/dpRiskDictAccidentType/getAll')
export const listRectifyTypes = listDictionary('/dp/dpDangerDictRectifyType/getAll')
export const listMainClasses = listDictionary('/dp/dpDangerDictClass/getMainClass')
export const listSubclasses = listDictionary('/dp/dpDangerDictClass/getSubClass')

export const countDangers = request(
  '/dp/dpDangerList/getStatisticsByDepart',
  'userId',
  'year',
  'month',
).gives<Record<string, string | number | undefined>>()

/** A hidden danger as lists give it. */
export interface DangerRow {
  id: string
  dangerDegree?: string
  findTime?: string
  rectifyCloseTime?: string
  riskName?: string
  dispict?: string
  rectifyOfficer?: string
  dangerImage?: string
}

export const listDangers = request(
  '/dp/dpDangerList/getDangerList',
  'userId',
  'statusId',
  'sourceId',
  'levelId',
  'finderId',
  'rectifierId',
  'departId',
  'riqiquj',
  'pageNo',
).gives<DangerRow[]>()

/** What the rectifier or the acceptor handed in. */
export interface Handling {
  image?: string
  suggestions?: string
  handleTime?: string
  officer?: string
  signature?: string
  /** The acceptor's judgement: 1 passed, 2 sent back. */
  type?: string
}

export interface DangerRecord {
  danger?: {
    riskName?: string
    dispict?: string
    result?: string
    findTime?: string
    dangerImage?: string
    finder?: string
    rectifyType?: string
    dangerClass?: string
    dangerSubclass?: string
    rectifyCloseTime?: string
    /** Under the names by which a report sends them; some servers leave them out. */
    zgyqinfo?: string
    csrnameid?: string
  }
  rectify?: Handling[]
  check?: Handling[]
}

export const readDanger = request('/dp/dpDangerList/queryById', 'id').gives<DangerRecord>()

export const reportDanger = request(
  '/dp/dpDangerList/addOneLog',
  'userId',
  'yhwzinfo',
  'yhbmname',
  'yhbmnameid',
  'fengxianid',
  'fxczid',
  'fxczreason',
  'xjjgindex',
  'xjjgvalue',
  'yhstimgaa',
  'yhstimgbb',
  'yhstimgcc',
  'yhxqinfo',
  'yhhgId',
  'yhhgname',
  'zglxId',
  'zglxname',
  'yhdlId',
  'yhdlname',
  'yhxlId',
  'yhxlname',
  'zgqxdate',
  'zgyqinfo',
  'zgrnameid',
  'csrnameid',
)

export const mendDanger = request(
  '/dp/dpDangerList/rectifyHiddenDanger',
  'userId',
  'yhzlid',
  'zgstimgaa',
  'zgstimgbb',
  'zgstimgcc',
  'zgxqinfo',
  'zgsignimg',
)

export const judgeDanger = request(
  '/dp/dpDangerList/checkHiddenDanger',
  'userId',
  'yhzlid',
  'ysresult',
  'ysinfo',
  'yssignimg',
)
