import { storedFile } from '@/shell/files'

interface Portrayed {
  avatar?: string | null
  sex?: string | number | null
}

export const isWoman = ({ sex }: Portrayed) => String(sex) === '2'

/** A person's own picture. A stored path with a bracket in it names none. */
export function ownPicture({ avatar }: Portrayed) {
  const path = String(avatar ?? '')
  return path.includes('[') && !path.startsWith('http') ? undefined : storedFile(path)
}

/** The same, else a drawn one. */
export const portrait = (person: Portrayed) =>
  ownPicture(person) ?? `static/avatar_${isWoman(person) ? 'girl' : 'boy'}.svg`
