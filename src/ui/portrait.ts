import { storedFile } from '@/shell/files'

interface Portrayed {
  avatar?: string | null
  sex?: string | number | null
}

export const isWoman = ({ sex }: Portrayed) => String(sex) === '2'

/** A person's own picture. A stored path with a bracket in it names none. */
export const ownPicture = ({ avatar }: Portrayed) =>
  avatar?.includes('[') && !avatar.startsWith('http') ? undefined : storedFile(avatar)

/** The same, else a drawn one. */
export const portrait = (person: Portrayed) =>
  ownPicture(person) ?? `static/avatar_${isWoman(person) ? 'girl' : 'boy'}.svg`
