/*
 * Checks the title and summary that the list shows for notices and e-mails. Each row holds only
 * the fields its case needs, and summaryOf parses HTML, so the tests need a DOMParser.
 */
import { expect, test } from 'vitest'
import { shortTitleOf, summaryOf } from './announcement'
import type { Announcement } from './requests'

/**
 * Both fields together make isMail true.
 */
const mail = { openType: 'component', openPage: 'modules/eoa/email/EoaEmail' }

// The long title has 13 characters and is cut after 12. An e-mail without content gets an empty
// summary, not the placeholder that notices get.
test.each<[what: string, announcement: Partial<Announcement>, title: string, summary: string]>([
  ['a short title', { titile: '高温天气安全提示' }, '高温天气安全提示', '无摘要'],
  [
    'a long title',
    { titile: '一二三四五六七八九十一二三' },
    '一二三四五六七八九十一二...',
    '无摘要',
  ],
  [
    'a summary in HTML',
    { msgAbstract: '<p>停止<b>登高</b>\n作业&amp;动火</p>' },
    '',
    '停止登高 作业&动火',
  ],
  ['a summary without text', { msgAbstract: '<p><br></p>' }, '', '无摘要'],
  ['no summary', { msgAbstract: null }, '', '无摘要'],
  [
    'an e-mail',
    {
      ...mail,
      titile: '邮件',
      emailTitle: '门禁卡',
      msgContent: '<p>请更换</p><style>p { color: red }</style>',
      msgAbstract: '略',
    },
    '门禁卡',
    '请更换',
  ],
  ['an e-mail without title', { ...mail, titile: '邮件', emailTitle: '' }, '邮件', ''],
])('%s', (_what, announcement, title, summary) => {
  const row = { id: '1', anntId: '1', ...announcement }
  expect(shortTitleOf(row)).toBe(title)
  expect(summaryOf(row)).toBe(summary)
})
