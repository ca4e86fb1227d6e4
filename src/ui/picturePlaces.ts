import { storedFile } from '@/shell/files'
import { drawing } from './drawing'

export const noPicture = drawing('noimgss')

/** The addresses of a record's three picture places; its list names at most three. */
export function picturePlaces(list: unknown): string[] {
  const names = String(list ?? '').split(',')
  const shown = names.length > 3 ? [] : names
  return [0, 1, 2].map((place) => storedFile(shown[place]) ?? noPicture)
}
