/*
 * Checks findPage against a list of names and addresses that is written out apart from the page
 * table, so a changed or lost address fails here. The list is unfolded into pairs of name and
 * path, and findPage has to lead from either of them to the page with that path.
 */
import { expect, it } from 'vitest'
import { findPage, pages } from './pages'

/**
 * What stored links, notices and the server call the pages, behind the folder of their addresses. Where the
 * address itself ends differently, that stands behind "=".
 */
const outside = `
index: index
basics: layout background basictext=text icon button design tag avatar progress shadow loading
component: bar nav cmplist=list card form timeline chat swiper modal steps
plugin: plugindexes=indexes animation drawer verticalnav
home: home
login: login
user: userexit userdetail useredit people location
common: exit success helloWorld
addressbook: addressBook=address-book levelAddressBook=level-address-book member
  addressDetail=address-detail
annotation: annotationList annotationDetail
tavix: fengxiangk listtestaa fxfenjigk xunjianryxc xunjscan xunjianinfo upimgccc tongxunlu yhzhili
  yhzlinfo yhzlwys yhzlysdone xjdoneinfo yhzldemo yjyanlian yjxiangy signature yjylnodo yjyldone
  yjxynodo yjxydone yjguanli jiaoyupx anquanpx kaoshizl moniks zhshks richdati kaoshijl zhshkslist
  videolist videoinfo pdflist pdfinfo webviewkk videoplay gongsilist bumenlist fxfjgkinfo sisetu
  sstoldqu sstnewqu xgfgllist xgfglinfo mimaxiugai zylqgaochu zyxqweixianjz zylqweixianjz
  zyxqjiezdqlsx zylqdonghuo zyxqshouxkj zylqshouxkj zylqdiaozhuang weixianyjk kstongji ksecharts
  echartdemo kstjecha videoplayer videodemo videoxigua weixianyuanjk ldywlist elhtlist voclist
  ldywinfo elhtinfo vocinfo wxyqxecha wxyzztecha elhtqxecha elhtzztecha vocqxecha voczztecha
  zypindex zypmblist zypsqlist zypdblist zypyiblist zyplcinglist zyplcendlist wxybjlist zypsqinfogc
  zypsqinfowx zypsqinfodh zypsqinfodz zypsqinfojz zypsqinfosx zyplcinginfo zyplcendinfo zypsqlookgc
  zypsqlookdh zypsqlookdz zypsqlookjz zypsqlooksx zypsqlookwx zypdbdhfqr zypdbdhhy zypdbdhjhra
  zypdbdhjhrb zypdbdhzst zypdbdhys zypdbsxfqr zypdbsxhy zypdbsxzst zypdbsxjhra zypdbsxjhrb zypdbsxys
  zypdbdzfqr zypdbdzzst zypdbdzjhr zypdbjzfqr zypdbjzzst zypdbjzjhr zypdbwxfqr zypdbwxzst
  zypdbwxjhra zypdbwxjhrb zypyibinfogc zypyibinfodh zypyibinfosx zypyibinfodz zypyibinfojz
  zypyibinfowx jianchagx zypdbgcfqr zypdbgczst zypdbgcjhra zypdbgcjhrb zypdbgcys zypdbdzys zypdbjzys
  zypdbwxys zypzstlook zyxqgaochu zylqjiezdqlsx zyxqdonghuo zyxqdiaozhuang zyxqgcfqr zyxqgcjhra
  zyxqgcjhrb zyxqgczst zypsqinfo zypdbinfo zypdbjhrb zypdbzst zypsqlook zypyibinfo zuoyepiao
scanaa: scanaa
camerass: camerass
`

/**
 * A line break splits only where no space follows, so the indented lines stay with the folder
 * above them. addressBook=address-book becomes the name addressBook with the path
 * pages/addressbook/address-book; without "=" the name itself ends the path.
 */
const named = outside
  .trim()
  .split(/\n(?! )/)
  .flatMap((line) => {
    const [folder, names = ''] = line.split(':')
    return names
      .trim()
      .split(/\s+/)
      .map((name) => name.split('='))
      .map(([name = '', last = name]) => [name, `pages/${folder}/${last}`] as const)
  })

it('finds every page by its address and by the name that others have for it', () => {
  // The loop below would pass on an empty list, so the count proves that the list was read in
  // full.
  expect(named).toHaveLength(193)
  // The path is tried with and without its leading slash. Where findPage gives undefined, there is
  // no page to look up and the match fails.
  for (const [name, path] of named)
    for (const text of [name, path, `/${path}`])
      expect(pages[findPage(text)!]).toMatchObject({ path })
})
