/*
 * Runs profileFault over a table of phone, mail and expected words, undefined meaning no fault.
 * Each refused row spoils one field only.
 */
import { expect, test } from 'vitest'
import { profileFault } from './profileFault'

const phone = '13987654321'
const email = 'zhang.wei@lanze-fiber.com.cn'

// The last part of a mail address has two to six letters: museum just fits, company does not.
test.each([
  [phone, email, undefined],
  [phone, 'a_b-c@x.museum', undefined],
  ['', email, '请输入手机号'],
  ['+8613987654321', email, '请输入正确的手机号'],
  ['139 8765 4321', email, '请输入正确的手机号'],
  ['12987654321', email, '请输入正确的手机号'],
  ['1398765432', email, '请输入正确的手机号'],
  [phone, '', '请输入正确的邮箱地址'],
  [phone, 'zhang@lanze', '请输入正确的邮箱地址'],
  [phone, 'zhang@lanze.c', '请输入正确的邮箱地址'],
  [phone, 'zhang@lanze.company', '请输入正确的邮箱地址'],
  [phone, '张@lanze.cn', '请输入正确的邮箱地址'],
])('phone %j and mail %j: %s', (phone, email, fault) => {
  expect(profileFault({ phone, email })).toBe(fault)
})
