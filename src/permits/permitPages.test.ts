/*
 * Checks that the route name a server gives for a task leads to the right page and role, for the
 * forms of six kinds of permit. The table is written out by hand, so a change in the order of a
 * kind's tasks shows up here as a wrong number.
 */
import { expect, it } from 'vitest'
import { pageOfForm } from './permitPages'

const root = '@/views/qelv_kmrt/activiti/form/'

/**
 * Form, role and page in each line. Numbers skip `zst` and follow the tasks a kind has: `ys` is 5
 * after `hy` in fireWorkForm, but 3 in hoistingWorkForm, which has no `jhr2`.
 */
const forms = `
workHighForm zst workAtHeightApprovers
workHighForm1 fqr workAtHeightApplication
workHighForm2 jhr1 workAtHeightFirstGuardian
workHighForm3 jhr2 workAtHeightSecondGuardian
workHighForm4 ys workAtHeightAcceptor
fireWorkForm zst hotWorkApprovers
fireWorkForm1 fqr hotWorkApplication
fireWorkForm2 jhr1 hotWorkFirstGuardian
fireWorkForm3 jhr2 hotWorkSecondGuardian
fireWorkForm4 hy hotWorkAnalyst
fireWorkForm5 ys hotWorkAcceptor
confinedSpaceForm zst confinedSpaceApprovers
confinedSpaceForm1 fqr confinedSpaceApplication
confinedSpaceForm2 jhr1 confinedSpaceFirstGuardian
confinedSpaceForm3 jhr2 confinedSpaceSecondGuardian
confinedSpaceForm4 hy confinedSpaceAnalyst
confinedSpaceForm5 ys confinedSpaceAcceptor
hoistingWorkForm zst hoistingApprovers
hoistingWorkForm1 fqr hoistingApplication
hoistingWorkForm2 jhr1 hoistingFirstGuardian
hoistingWorkForm3 ys hoistingAcceptor
electricalConnectForm zst electricalConnectionApprovers
electricalConnectForm1 fqr electricalConnectionApplication
electricalConnectForm2 jhr1 electricalConnectionFirstGuardian
electricalConnectForm3 ys electricalConnectionAcceptor
hazardousMediumForm zst hazardousMediumApprovers
hazardousMediumForm1 fqr hazardousMediumApplication
hazardousMediumForm2 jhr1 hazardousMediumFirstGuardian
hazardousMediumForm3 jhr2 hazardousMediumSecondGuardian
hazardousMediumForm4 ys hazardousMediumAcceptor
`

it.each(forms.trim().split('\n'))('%s', (line) => {
  const [form, role, page] = line.split(' ')
  expect(pageOfForm(root + form)).toMatchObject({ page, role })
})

// The root must stand at the very start, and a number without a role finds nothing.
it.each([undefined, '', 'workHighForm', `${root}workHighForm9`, `x${root}workHighForm`])(
  '%s is no form',
  (route) => expect(pageOfForm(route)).toBeUndefined(),
)
