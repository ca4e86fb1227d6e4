/** What is wrong with what a user says of himself, in the words that he reads. */
export function profileFault({ phone, email }: { phone: string; email: string }) {
  if (!phone) return '请输入手机号'
  if (!/^1[3-9]\d{9}$/.test(phone)) return '请输入正确的手机号'
  if (!/^[\w.-]+@[a-z\d-]+(\.[a-z\d-]+)*\.[a-z\d]{2,6}$/i.test(email)) return '请输入正确的邮箱地址'
  return undefined
}
