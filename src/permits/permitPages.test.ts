import { expect, it } from 'vitest'
import { pageOfForm } from './permitPages'

const root = '@/views/qelv_kmrt/activiti/form/'

it.each([
  ['workHighForm', 'zypdbgczst', 'zst'],
  ['workHighForm1', 'zypsqinfogc', 'fqr'],
  ['workHighForm2', 'zypdbgcjhra', 'jhr1'],
  ['workHighForm3', 'zypdbgcjhrb', 'jhr2'],
  ['workHighForm4', 'zypdbgcys', 'ys'],
])('%s is handled on %s by %s', (form, page, role) => {
  expect(pageOfForm(root + form)).toMatchObject({ page, role })
})

it.each([undefined, '', 'workHighForm', `${root}workHighForm9`, `x${root}workHighForm`])(
  '%s is no form',
  (route) => expect(pageOfForm(route)).toBeUndefined(),
)
