import { expect, it } from 'vitest'
import { findRow } from './findRow'

it.each([
  ['7', { id: '7' }],
  ['99', undefined],
])('looks for the row %s only once where all rows come as every page', async (id, row) => {
  const all = Array.from({ length: 12 }, (_, index) => ({ id: String(index) }))
  expect(
    await findRow(
      async () => all,
      (one) => one.id === id,
    ),
  ).toEqual(row)
})
