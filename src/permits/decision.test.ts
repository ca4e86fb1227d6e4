/*
 * Checks that writeOpinion gives a step only for a non-empty comment and a column made of word
 * characters and ending in "_opinion"; the semicolon rules one case out.
 */
import { expect, it } from 'vitest'
import { writeOpinion } from './decision'

it.each([
  ['safety_opinion', '同意', 1],
  ['safety_opinion', '', 0],
  ['safetyOpinion', '同意', 0],
  ['id;drop_opinion', '同意', 0],
  [undefined, '同意', 0],
])(
  'a task with the column %s and the comment "%s" writes %i opinions',
  (column, comment, count) => {
    expect(
      writeOpinion({ query: { opinion: column }, table: '', recordId: '5', comment }),
    ).toHaveLength(count)
  },
)
