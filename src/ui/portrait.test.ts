/*
 * Checks which picture a person gets: the stored one, one at a full address even with brackets, or
 * a drawing chosen by `sex`.
 */
import { expect, test } from 'vitest'
import { portrait } from './portrait'

test.each([
  ['his own', { avatar: 'upload/me.jpg', sex: 1 }, /static\/upload\/me\.jpg$/],
  ['at another address', { avatar: 'https://a/me[1].jpg' }, /^https:\/\/a\/me\[1\]\.jpg$/],
  ['a list, which is none', { avatar: '["me.jpg"]', sex: '2' }, /avatar_girl/],
  ['none', { avatar: null }, /avatar_boy/],
])('a portrait: %s', (_, person, address) => {
  expect(portrait(person)).toMatch(address)
})
