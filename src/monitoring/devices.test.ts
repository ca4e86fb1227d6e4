import { expect, test } from 'vitest'
import { findPage, pages } from '@/pages'
import { devicesOf } from './devices'

test.each(['ldywlist', 'ldywinfo'])(
  'a page with the view of %s has its kind of device',
  (known) => {
    const { view } = findPage(known)!
    for (const page of pages.filter((one) => one.view === view))
      expect(() => devicesOf(page.name!)).not.toThrow()
  },
)
