import { storedFile, storedNames } from '@/shell/files'
import { drawing } from './drawing'

export const noPicture = drawing('noimgss')

/** The addresses of a record's three picture places, and of what its list names beyond them. */
export function picturePlaces(list: unknown): string[] {
  const [first, second, third, ...more] = storedNames(list)
  return [first, second, third, ...more.filter(Boolean)].map(
    (name) => storedFile(name) ?? noPicture,
  )
}

/** "隐患视图一" */
export const placeName = (label: string, place: number) =>
  label + ('一二三四五六七八九十'[place] ?? place + 1)
