/*
 * Loops over all `pages`, so a new page that reuses a device view is checked without a change
 * here.
 */
import { expect, test } from 'vitest'
import { pages, type PageName } from '@/pages'
import { devicesOf } from './devices'

test.each(['levels', 'levelHistory'] as const)(
  'a page with the view of %s has its kind of device',
  (known) => {
    for (const name of Object.keys(pages) as PageName[])
      if (pages[name].view === pages[known].view) expect(() => devicesOf(name)).not.toThrow()
  },
)
