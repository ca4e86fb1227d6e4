import { request } from '../shell/request'
import type { Announcement } from './announcement'

export const listAnnouncements = request(
  '/sys/sysAnnouncementSend/getMyAnnouncementSend',
  'pageNo',
  'pageSize',
  'msgCategory',
).gives<{ records?: Announcement[] }>()

export const markAsRead = request('/sys/sysAnnouncementSend/editByAnntIdAndUserId', 'anntId')

export const deleteAnnouncement = request('/sys/sysAnnouncementSend/delete', 'id')
