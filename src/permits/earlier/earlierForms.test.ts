/*
 * Goes through the earlier and sample forms and the finished view of "zst", and checks that each
 * has a page under its name and that the fields it shows or saves exist in its kind.
 */
import { expect, it } from 'vitest'
import { findPage } from '@/pages'
import { readNames } from '../codecs'
import { rowsOf } from '../kind'
import { earlierForms, handledBy } from './earlierForms'
import { sampleForms } from './sampleForms'

const forms = { ...earlierForms, ...sampleForms, earlierDone: handledBy('zst') }

it.each(Object.entries(forms))(
  '%s shows what there is and saves what it asks for',
  (name, form) => {
    const { kind, page, task } = form
    const rows = rowsOf([...page.sheet, ...(task?.pass ?? [])])
    const saved = readNames(page.saves)
    const unknown = [...rows.map(({ field }) => field), ...saved].filter((key) => !kind.fields[key])
    // Whatever can be filled in must be listed in saves, or the input would be lost. Sample forms
    // are exempt below.
    const lost = rows.filter(({ field, access }) => access !== 'show' && !saved.includes(field))
    expect(findPage(name)).toBeDefined()
    expect(unknown).toEqual([])
    if (!(name in sampleForms)) expect(lost).toEqual([])
  },
)
