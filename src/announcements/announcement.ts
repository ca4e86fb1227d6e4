import type { Announcement } from './requests'

export const isMail = ({ openType, openPage }: Partial<Announcement>) =>
  openType === 'component' && String(openPage).includes('email')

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
