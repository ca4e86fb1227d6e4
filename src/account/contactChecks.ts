/** What is wrong with a user's phone number or mail address, in the words that he reads. */
export function contactFault(phone: string, email: string): string | undefined {
  if (!phone) return '请输入手机号'
  if (!/^1[3-9]\d{9}$/.test(phone)) return '请输入正确的手机号'
  if (!/^[\w.-]+@[a-z\d-]+(\.[a-z\d-]+)*\.[a-z\d]{2,6}$/i.test(email)) {
    return '请输入正确的邮箱地址'
  }
  return undefined
}
