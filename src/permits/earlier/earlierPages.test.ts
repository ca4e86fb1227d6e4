/*
 * Checks the earlier forms against their kinds: the page must be found by its name, and shown or
 * saved keys must be fields of the kind.
 */
import { expect, it } from 'vitest'
import { findPage } from '@/pages'
import { readNames } from '../codecs'
import { rowsOf } from '../kind'
import { earlierPages } from './earlierPages'
import { samplePages } from './samplePages'

it.each(Object.entries(earlierPages))('%s shows and saves what it can', (name, form) => {
  const { kind, page, task } = form
  const rows = rowsOf([...page.sheet, ...(task?.pass ?? [])])
  const saved = readNames(page.saves)
  expect(findPage(name)).toBeDefined()
  expect(
    [...rows.map(({ field }) => field), ...saved].filter((key) => !(key in kind.fields)),
  ).toEqual([])
  // Sample pages name no `saves`, so their editable rows would all fail here.
  if (name in samplePages) return
  const changeable = rows.filter(({ access }) => access !== 'show').map(({ field }) => field)
  expect(changeable.filter((key) => !saved.includes(key))).toEqual([])
})
