import { config } from '@/shell/config'
import type { PermitKind } from './kind'

const reports = () => `${config.apiUrl}/qorvel/view/`

/** Where the server shows a permit as it is printed. */
export const reportAddress = ({ report }: PermitKind, id = '') =>
  `${reports()}${report.id}?id=${encodeURIComponent(id)}`

/** Anybody can write a link to the report page, so only the server's own reports are shown. */
export function safeReportAddress(asked: string | undefined): string | undefined {
  if (!asked) return undefined
  const allowed = new URL(reports(), location.href).href
  try {
    const { href } = new URL(asked, location.href)
    return href.startsWith(allowed) ? href : undefined
  } catch {
    return undefined
  }
}
