/** Each letter with the first character of its part of the Chinese dictionary; no word begins with I, U or V. */
const letters =
  'A阿 B八 C嚓 D哒 E妸 F发 G旮 H哈 J讥 K咔 L垃 M妈 N拏 O噢 P妑 Q七 R呥 S仨 T它 W穵 X夕 Y丫 Z帀'
    .split(' ')
    .reverse()

/** Read otherwise as family names than in the dictionary. */
const familyNames = ['S单', 'Z曾查翟', 'X解', 'Q仇覃', 'O区', 'P朴', 'Y乐尉']

const dictionary = new Intl.Collator('zh-CN-u-co-pinyin')
const chinese = /[\u4e00-\u9fa5]/

/** The letter under which a person stands: that of a Chinese name, else that of the account. */
export function initialOf({ realname = '', username = '' }): string {
  const [first = ''] = chinese.test(realname) ? realname : username
  if (!chinese.test(first)) return first.toUpperCase()
  const found =
    familyNames.find((names) => names.includes(first)) ??
    letters.find((letter) => dictionary.compare(first, letter.slice(1)) >= 0)
  return found?.[0] ?? ''
}
