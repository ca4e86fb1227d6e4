import { shallowReactive } from 'vue'
import { http, recordsOf } from '@/shell/http'
import { request } from '@/shell/request'
import { numbered, type Option } from '../field'

const listAccidentTypes = request('/dp/dpRiskDictAccidentType/getAll').gives<{ name: string }[]>()

/** What a sample offers as hazards, once the server has told it. */
export const accidentTypes = shallowReactive<Option[]>([])

export async function loadAccidentTypes() {
  const types = recordsOf(await http.get(listAccidentTypes))
  accidentTypes.splice(0, Infinity, ...numbered(types.map(({ name }) => name)))
}
