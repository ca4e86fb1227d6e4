import { config } from '@/shell/config'

/** Anybody can write a link to the report page, so only the server's own reports are shown. */
export function reportAddress(asked: string | undefined): string | undefined {
  if (!asked) return undefined
  const reports = new URL(`${config.apiUrl}/qorvel/view/`, location.href).href
  try {
    const { href } = new URL(asked, location.href)
    return href.startsWith(reports) ? href : undefined
  } catch {
    return undefined
  }
}
