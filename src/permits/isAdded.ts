import { http } from '@/shell/http'
import { isSame } from '@/ui/isSame'
import { readNames } from './codecs'
import type { Values } from './field'
import { myApplications } from './myPermits'
import { readPermit } from './requests'
import { applicationStatus } from './states'

/** Whether the server holds what was sent for a new permit: one of the newest drafts then has the same values. */
export async function isAdded(added: Values) {
  for (const { tableId, tableName, status } of await myApplications(1)) {
    if (tableName !== added.tableName || status !== applicationStatus.draft) continue
    const answer = await http.get(readPermit, { tableId, tableName }).catch(() => undefined)
    const record = answer?.result
    if (record && readNames(added.filedNames).every((key) => isSame(record[key], added[key])))
      return true
  }
  return false
}
