/*
 * Checks which parameters `linkQuery` keeps from the addresses of links: ids and a few listed
 * names stay, while titles, names, readings and other words go.
 */
import { expect, it } from 'vitest'
import { linkQuery } from './linkQuery'

// `fengxianid` is dropped although it ends in `id`: its value holds characters outside `[\w:.-]`.
// `orgCode` stays because it is listed.
it.each([
  ['a round', 'tavix/xjdoneinfo?logId=7', { logId: '7' }],
  ['a permit', 'tavix/zypdbgczst?zypid=7&zyptittle=x&spstatus=2', { zypid: '7' }],
  ['a department', 'addressbook/member?orgCode=A03&title=气防站', { orgCode: 'A03' }],
  ['a person', 'addressbook/address-detail?id=7&realname=气防站&phone=13900000000', { id: '7' }],
  ['a device', 'tavix/ldywinfo?ldywid=7&name=已停用', { ldywid: '7' }],
  ['readings', 'tavix/elhtzztecha?time=16:36&nongduyyyarray=0&xxxrray=可以进入', {}],
  ['a check', 'tavix/xunjianinfo?fxczid=0&fxczinfo=今日免检测', { fxczid: '0' }],
  ['a new permit', 'tavix/zypdbgcfqr?procdefid=high:8:4&zypmbname=免审', { procdefid: 'high:8:4' }],
  ['no risk point', 'tavix/xunjianryxc?fengxianid=今日免检，可以进入', {}],
  ['nothing', 'index/index', {}],
])('a link names %s and says nothing about it', (_what, address, query) => {
  expect(linkQuery(`#/pages/${address}`)).toEqual(query)
})
