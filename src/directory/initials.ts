/** The first character of each letter's part of the Chinese dictionary; no word begins with I, U or V. */
const firstOfLetter = Object.entries({
  A: '阿',
  B: '八',
  C: '嚓',
  D: '哒',
  E: '妸',
  F: '发',
  G: '旮',
  H: '哈',
  J: '讥',
  K: '咔',
  L: '垃',
  M: '妈',
  N: '拏',
  O: '噢',
  P: '妑',
  Q: '七',
  R: '呥',
  S: '仨',
  T: '它',
  W: '穵',
  X: '夕',
  Y: '丫',
  Z: '帀',
}).reverse()

/** Read otherwise as a family name than in the dictionary. */
const familyNames: Record<string, string> = {
  单: 'S',
  曾: 'Z',
  查: 'Z',
  翟: 'Z',
  解: 'X',
  仇: 'Q',
  覃: 'Q',
  区: 'O',
  朴: 'P',
  乐: 'Y',
  尉: 'Y',
}

const dictionary = new Intl.Collator('zh-CN-u-co-pinyin')
const chinese = /[\u4e00-\u9fa5]/

/** The letter under which a person stands: that of a Chinese name, else that of the account. */
export function initialOf({ realname = '', username = '' }): string {
  const [first = ''] = chinese.test(realname) ? realname : username
  if (!chinese.test(first)) return first.toUpperCase()
  const letter = firstOfLetter.find(([, start]) => dictionary.compare(first, start) >= 0)
  return familyNames[first] ?? letter?.[0] ?? ''
}
