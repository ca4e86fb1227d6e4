import { http, recordsOf } from '@/shell/http'
import { findRow } from '@/ui/findRow'
import { listAnnouncements, type Announcement } from './requests'

export const pageSize = 10

/** The user's own announcements (1) or system messages (2), page by page. */
export const loadAnnouncements = async (msgCategory: string, pageNo: number) =>
  recordsOf(await http.get(listAnnouncements, { pageNo, pageSize, msgCategory }))

/** Which announcement a link means. What else it says of it anybody can have written. */
function idIn(link: string) {
  try {
    return (JSON.parse(link) as Partial<Announcement> | null)?.id
  } catch {
    return undefined
  }
}

/** The one that a link means, if it is the user's own. */
export async function findAnnouncement(link: string) {
  const id = idIn(link)
  for (const category of id ? ['1', '2'] : []) {
    const found = await findRow(
      (pageNo) => loadAnnouncements(category, pageNo),
      (one) => one.id === id,
    )
    if (found) return found
  }
  return undefined
}

export const isMail = ({ openType, openPage }: Partial<Announcement>) =>
  openType === 'component' && Boolean(openPage?.includes('email'))

export function titleOf(announcement: Partial<Announcement>): string {
  return (isMail(announcement) && announcement.emailTitle) || announcement.titile || ''
}

/** The title as the list shows it. */
export function shortTitleOf(announcement: Announcement): string {
  const title = titleOf(announcement)
  return title.length < 12 ? title : `${title.slice(0, 12)}...`
}

/** What the server's editor wrote, as one line of plain text. */
function plainText(html: string | null | undefined): string {
  const { body } = new DOMParser().parseFromString(html ?? '', 'text/html')
  for (const unseen of body.querySelectorAll('style, script')) unseen.remove()
  return (body.textContent ?? '').replace(/\s+/g, ' ').trim()
}

/** The line under the title in the list. */
export function summaryOf(announcement: Announcement): string {
  if (isMail(announcement)) return plainText(announcement.msgContent)
  return plainText(announcement.msgAbstract) || '无摘要'
}
