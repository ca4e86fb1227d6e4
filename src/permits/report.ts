import { config } from '@/shell/config'
import type { PermitKind } from './kind'

const reports = () => `${config.apiUrl}/qorvel/view/`

/** Where the server shows a permit as it is printed. */
export const reportAddress = ({ report }: PermitKind, id = '') =>
  `${reports()}${report.id}?id=${encodeURIComponent(id)}`

/**
 * Anybody can write a link to the report page, and a stored web page in its frame could act for the user.
 * So a report's number and the permit's id are all that an address may hold: servers differ in how they
 * read anything else.
 */
export function safeReportAddress(asked: string | undefined): string | undefined {
  if (!asked) return undefined
  const root = new URL(reports(), location.href).href
  try {
    const { href } = new URL(asked, location.href)
    const isReport = href.startsWith(root) && /^\d+\?id=[\w.%-]*$/.test(href.slice(root.length))
    return isReport ? href : undefined
  } catch {
    return undefined
  }
}
