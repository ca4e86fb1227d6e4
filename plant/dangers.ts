/*
 * Keeps the life of a danger in its `state`: "1" waits for the rectifier, "2" for the acceptor,
 * "3" is the end. Reporting adds a row in state "1", mending moves it to "2", and judging moves it
 * to "3" or back to "1". Both later steps go through `waiting`, which checks state and person
 * before anything changes, and each hand-over calls `tell` to notify whoever is next. Lists,
 * statistics and the home counters are worked out from the same array, `plant.dangers`, on every
 * request.
 */
import {
  countDangers,
  judgeDanger,
  listAccidentTypes,
  listDangers,
  listMainClasses,
  listRectifyTypes,
  listSubclasses,
  mendDanger,
  readDanger,
  reportDanger,
} from '../src/dangers/requests.ts'
import type { Danger, Handling } from './dangers/danger.ts'
import {
  accidentTypes,
  mainClasses,
  named,
  rectifyTypes,
  subclasses,
} from './dangers/dictionaries.ts'
import { drawnPhotos, drawnSignature, signaturePath } from './dangers/pictures.ts'
import { statistics } from './dangers/statistics.ts'
import { dateTime } from './dates.ts'
import { storedPath, storedPhotos } from './files.ts'
import { escapeHtml } from './html.ts'
import { findRisk, foundInPassing } from './patrol/risks.ts'
import type { Person } from './people.ts'
import { ok, refuse, type Call, type Plant } from './plant.ts'

/** Hidden dangers: reported, mended by the named rectifier, passed or sent back by the named acceptor. */
export function dangers(plant: Plant): void {
  const rows = plant.dangers
  plant.storeDrawings(drawnPhotos())
  // Signatures are drawn for the people the plant has at this moment; someone added later would
  // have none.
  plant.storeDrawings(
    plant.people.map(({ username, realname }) => [
      signaturePath(username),
      drawnSignature(realname),
    ]),
  )

  // A danger without a named rectifier appears in nobody's count, although `waiting` lets anyone
  // mend it. The acceptor's counter works the same way.
  plant.counters.not_rectify_num = ({ username }) =>
    rows.filter((row) => row.state === '1' && row.rectifier === username).length
  plant.counters.not_check_num = ({ username }) =>
    rows.filter((row) => row.state === '2' && row.acceptor === username).length

  plant.get(listAccidentTypes, () => ok(accidentTypes))
  plant.get(listRectifyTypes, () => ok(rectifyTypes))
  plant.get(listMainClasses, () => ok(mainClasses))
  plant.get(listSubclasses, (call) =>
    ok(subclasses.get(call.text('parentId')) ?? refuse('隐患大类不存在')),
  )

  plant.get(countDangers, (call) => {
    call.mine()
    return ok(statistics(rows, call.number('year'), call.number('month')))
  })

  plant.get(listDangers, (call) => {
    call.mine()
    // A row must pass every test. Without a `statusId` the list shows state "1", the dangers still
    // to be mended.
    const wanted = [
      ...filters(call, call.me),
      (row: Danger) => row.state === (call.optional('statusId') || '1'),
    ]
    // `filter` returns a new array, so sorting it leaves the plant's own order alone. Times are
    // compared as text, which needs a format whose text order is also its time order.
    const found = rows
      .filter((row) => wanted.every((wants) => wants(row)))
      .sort((one, other) => other.findTime.localeCompare(one.findTime))
    return ok(
      call.page(found).map((row) => ({
        id: row.id,
        dangerDegree: row.dangerDegree,
        findTime: row.findTime,
        rectifyCloseTime: row.rectifyCloseTime,
        riskName: row.riskName,
        dispict: row.dispict,
        rectifyOfficer: plant.nameOf(row.rectifier),
        dangerImage: row.dangerImage,
      })),
    )
  })

  plant.get(readDanger, (call) => {
    // The rest pattern keeps both histories out of `danger`, as they are answered beside it.
    // Inside this handler the local `named` hides the imported one.
    const { rectify, check, ...danger } = find(call.text('id'))
    // Like many a server, it has nothing in the place of an empty list.
    const named = <Entry extends Handling>(entries: Entry[]) =>
      entries.length
        ? entries.map((entry) => ({ ...entry, officer: plant.nameOf(entry.officer) }))
        : null
    return ok({
      danger: { ...danger, finder: plant.nameOf(danger.finder) },
      rectify: named(rectify),
      check: named(check),
    })
  })

  plant.post(reportDanger, (call) => {
    call.mine()
    const level = call.number('xjjgindex')
    if (level !== 2 && level !== 3) refuse('隐患等级不存在')
    const mainClass = call.optional('yhdlId')
    const subclass = call.optional('yhxlId')
    // "0" stands for a list that did not arrive.
    if (Number(subclass) && !named(subclasses.get(mainClass), subclass))
      refuse('隐患小类不属于所选隐患大类')
    // An empty or "0" subclass gets past the test above, because its number is falsy, and ends
    // with an empty name here.
    const subclassName = named(subclasses.get(mainClass), subclass) ?? ''
    const riskId = call.optional('fengxianid')
    const risk = findRisk(riskId)
    // Three cases pass: no risk at all, the marker `foundInPassing`, or an id that `findRisk`
    // knows. When no risk was found, the name is put together instead, such as "随手拍·跑冒滴漏", or
    // "随手拍" alone without a subclass.
    if (riskId && riskId !== foundInPassing && !risk) refuse('风险点不存在')
    // The photo and both persons are checked while this object is built, so a refusal stores
    // nothing. The id follows from the row count: with 10 rows the next is "511". Removing rows
    // would therefore lead to repeated ids.
    const danger: Danger = {
      id: String(501 + rows.length),
      riskId: risk?.id ?? '',
      departId: call.optional('yhbmnameid') || call.me.departId,
      riskName: risk?.name ?? ['随手拍', subclassName].filter(Boolean).join('·'),
      dispict: call.optional('yhxqinfo'),
      dangerDegree: level === 3 ? '2' : '1',
      result: call.optional('yhhgname').replace(/,$/, ''),
      rectifyType: named(rectifyTypes, call.optional('zglxId')) ?? '',
      dangerClass: named(mainClasses, mainClass) ?? '',
      dangerSubclass: subclassName,
      findTime: dateTime(),
      rectifyCloseTime: call.optional('zgqxdate'),
      zgyqinfo: call.optional('zgyqinfo'),
      dangerImage: storedPhotos(plant, call, 'yhstimg') || refuse('请上传隐患照片'),
      finder: call.me.username,
      rectifier: someone(call.optional('zgrnameid')),
      acceptor: someone(call.optional('csrnameid')),
      state: '1',
      rectify: [],
      check: [],
    }
    rows.push(danger)
    tell(danger.rectifier, '您有新的隐患待整改', danger)
    return ok(null)
  })

  plant.post(mendDanger, (call) => {
    const danger = waiting(call, '1', 'rectifier')
    // The photo is required before the danger is touched, so a refused request can simply be sent
    // again.
    const image = storedPhotos(plant, call, 'zgstimg') || refuse('请上传整改照片')
    danger.rectify.unshift({ image, ...handling(call, 'zgxqinfo', 'zgsignimg') })
    danger.state = '2'
    tell(danger.acceptor, '您有隐患待验收', danger)
    return ok(null)
  })

  plant.post(judgeDanger, (call) => {
    const danger = waiting(call, '2', 'acceptor')
    const type = call.text('ysresult')
    if (type !== '1' && type !== '2') refuse('验收结果不存在')
    danger.check.unshift({ image: '', ...handling(call, 'ysinfo', 'yssignimg'), type })
    // "1" closes the danger as "3"; "2" returns it to "1", where the same rectifier can mend it
    // again and its history grows.
    danger.state = type === '1' ? '3' : '1'
    // The entry just put in front, so these are the words of this judgement; the rectifier reads
    // them in place of the danger's description.
    const reason = danger.check[0]!.suggestions
    if (type === '2') tell(danger.rectifier, '隐患验收不通过，请重新整改', danger, reason)
    return ok(null)
  })

  /** The danger that the call is about, if it is this person's turn. */
  function waiting(call: Call, state: Danger['state'], role: 'rectifier' | 'acceptor'): Danger {
    // State comes before person: a late request hears that the danger has changed, even from the
    // right person. An empty role is open to everyone.
    call.mine()
    const danger = find(call.text('yhzlid'))
    if (danger.state !== state) refuse('该隐患的状态已经改变')
    if (danger[role] && danger[role] !== call.me.username) refuse('该隐患由他人处理')
    return danger
  }

  // The part that both histories share. It runs before the caller's `unshift`, so if it refuses,
  // no half-made entry remains.
  function handling(call: Call, words: string, signature: string) {
    return {
      suggestions: call.optional(words),
      handleTime: dateTime(),
      officer: call.me.username,
      signature: storedPath(plant, call.optional(signature)),
    }
  }

  // An empty name is allowed and leaves the role open; a name that is given must belong to a
  // person.
  function someone(username: string): string {
    return !username || plant.person(username) ? username : refuse('用户不存在')
  }

  function find(id: string): Danger {
    return rows.find((row) => row.id === id) ?? refuse('隐患不存在')
  }

  // Does nothing for an empty or unknown user name, so callers need not check whether a role is
  // filled. Without `words` the message quotes the danger's own description.
  function tell(username: string, title: string, danger: Danger, words = danger.dispict): void {
    const person = plant.person(username)
    if (!person) return
    const text = escapeHtml(`${danger.riskName}：${words}`)
    plant.notify(person, title, `<p>${text}</p><p>整改期限：${danger.rectifyCloseTime}</p>`)
  }

  /** The list's filters; for the first three, code "1" or nothing means all. */
  function filters(call: Call, me: Person): ((row: Danger) => boolean)[] {
    // The parameters are read once here; the returned tests only compare. Level "2" selects degree
    // "1" and "3" selects "2", the same shift that reporting applies. An unset filter lets every
    // row pass.
    const source = call.optional('sourceId')
    const level = call.optional('levelId')
    const since = call.since()
    const finder = call.optional('finderId')
    const rectifier = call.optional('rectifierId')
    const departId = call.optional('departId')
    return [
      (row) => source !== '2' || row.finder === me.username,
      (row) => source !== '3' || row.rectifier === me.username,
      (row) => !['2', '3'].includes(level) || row.dangerDegree === String(Number(level) - 1),
      (row) => row.findTime >= since,
      (row) => !finder || row.finder === finder,
      (row) => !rectifier || row.rectifier === rectifier,
      (row) => !departId || plant.within(row.departId, departId),
    ]
  }
}
