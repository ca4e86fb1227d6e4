/*
 * Registers handlers on the plant it is given and keeps no state of its own: people, counters and
 * departments live on the plant. Sign-in and sign-out go straight onto `app` and read the request
 * themselves, while the other handlers get a `call` that already knows the person. `userRecord`
 * shapes both the sign-in answer and the record read later, so the two agree.
 */
import { changePassword, editUser, readUser } from '../src/account/requests.ts'
import { readUserTaskInfo, signIn, signOut } from '../src/shell/requests.ts'
import type { Person } from './people.ts'
import { answer, jsonBody, ok, refuse, type Counter, type Plant } from './plant.ts'

/** Sign-in and out, the own record, the password, the summary on the home card. */
export function account(plant: Plant): void {
  plant.app.post(signIn.path, async (context) => {
    // Without a body, `String(undefined)` yields the text "undefined", so `plant.signIn` gets two
    // strings either way and decides on them.
    const body = (await jsonBody(context)) ?? {}
    return answer(context, () => {
      const { token, person } = plant.signIn(String(body.username), String(body.password))
      return ok({ token, userInfo: userRecord(plant, person) }, '登录成功')
    })
  })

  // An expired or missing token is no reason to refuse: the phone wants to be signed out, and is.
  plant.app.post(signOut.path, (context) => {
    plant.signOut(context.req.header('X-Access-Token') ?? '')
    return context.json(ok(null, '退出登录成功'))
  })

  plant.get(readUser, (call) => {
    const id = call.text('id')
    const person = plant.people.find((one) => one.id === id) ?? refuse('用户不存在')
    return ok(userRecord(plant, person))
  })

  plant.put(editUser, (call) => {
    call.text('id')
    call.mine('id')
    const { me, sent } = call
    // An empty or absent sex keeps the stored one. That may be null, hence null among the allowed
    // values.
    const sex = call.optional('sex') ? call.number('sex') : me.sex
    if (![1, 2, null].includes(sex)) refuse('性别格式错误')
    // What counts is whether the field was sent, not whether it is filled; a field left out keeps
    // its stored value.
    const text = (name: 'avatar' | 'realname' | 'phone' | 'email') =>
      name in sent ? call.optional(name) : me[name]
    const changes = {
      sex,
      avatar: text('avatar'),
      realname: text('realname'),
      phone: text('phone'),
      email: text('email'),
      birthday: 'birthday' in sent ? call.optional('birthday') || null : me.birthday,
      telephone: 'telephone' in sent ? call.optional('telephone') || null : me.telephone,
    }
    // Every value has been read and checked by now, so a refusal above leaves the record
    // untouched.
    Object.assign(me, changes)
    return ok(null, '修改成功')
  })

  plant.get(changePassword, (call) => {
    call.text('userId')
    call.mine()
    const password = call.sent.password
    // The raw value is read from `sent`, so its type is checked here: the number 123456 is
    // refused, not converted.
    if (typeof password !== 'string' || !password) refuse('新密码不能为空')
    call.me.password = password
    return ok(null, '修改成功')
  })

  plant.get(readUserTaskInfo, (call) => {
    call.mine()
    const { me } = call
    // The counter is looked up at request time, so it may be registered after this handler; one
    // that nobody registered counts as 0.
    const count = (counter: Counter) => plant.counters[counter]?.(me) ?? 0
    return ok({
      realname: me.realname,
      username: me.username,
      depart_name: plant.departmentOf(me)?.name ?? '',
      depart_id: me.departId,
      post: plant.positionOf(me),
      phone: me.phone,
      not_patrol_num: count('not_patrol_num'),
      not_rectify_num: count('not_rectify_num'),
      not_check_num: count('not_check_num'),
    })
  })
}

/** A person as the server's user paths answer him: without password and duties. */
export function userRecord(plant: Plant, person: Person) {
  const { id, username, realname, avatar, sex, birthday, workNo, phone } = person
  const { telephone, email, post, identity, status, departId } = person
  return {
    ...{ id, username, realname, avatar, sex, birthday, workNo, phone },
    ...{ telephone, email, post, identity, status },
    departIds: departId,
    orgCode: plant.departmentOf(person)?.orgCode ?? '',
  }
}
