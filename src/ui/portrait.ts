import { getFileAccessHttpUrl } from '@/shell/files'

interface Portrayed {
  avatar?: string | null
  sex?: string | number | null
}

export const isWoman = ({ sex }: Portrayed) => String(sex) === '2'

/** A person's own picture, else a drawn one. */
export const portrait = (person: Portrayed) =>
  getFileAccessHttpUrl(person.avatar) ?? `static/avatar_${isWoman(person) ? 'girl' : 'boy'}.svg`
