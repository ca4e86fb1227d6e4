import { request } from '../shell/request'

/** One person's copy of a notice or system message, as the server lists it. */
export interface Announcement {
  id: string
  anntId: string
  /** The title; the server spells it so. */
  titile?: string
  emailTitle?: string
  msgCategory?: string
  msgAbstract?: string | null
  msgContent?: string | null
  sender?: string
  sendTime?: string
  readFlag?: string
  openType?: string
  openPage?: string
}

export const listAnnouncements = request(
  '/sys/sysAnnouncementSend/getMyAnnouncementSend',
  'pageNo',
  'pageSize',
  'msgCategory',
).gives<{ records?: Announcement[] }>()

export const markAsRead = request('/sys/sysAnnouncementSend/editByAnntIdAndUserId', 'anntId')

export const deleteAnnouncement = request('/sys/sysAnnouncementSend/delete', 'id')
