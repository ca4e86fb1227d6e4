/*
 * Declares one typed request; either total may be absent.
 */
import { request } from '../shell/request'

export const readUnread = request('/sys/annountCement/listByUser').gives<{
  anntMsgTotal?: number
  sysMsgTotal?: number
}>()
