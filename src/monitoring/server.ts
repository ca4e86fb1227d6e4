import { http, recordsOf } from '@/shell/http'

/** Asks the server for readings. */
export const ask = <Result>(name: string, params: object) =>
  http.get<Result>(`/hss/qelvSqlserver/${name}`, { ...params })

/** The same for a list of them. */
export const askForRows = async <Row>(name: string, params: object): Promise<Row[]> =>
  recordsOf(await ask<Row[]>(name, params))
