import { expect, it } from 'vitest'
import { pageOfForm } from './permitPages'

const root = '@/views/qelv_kmrt/activiti/form/'

const forms = `
workHighForm zst zypdbgczst
workHighForm1 fqr zypsqinfogc
workHighForm2 jhr1 zypdbgcjhra
workHighForm3 jhr2 zypdbgcjhrb
workHighForm4 ys zypdbgcys
fireWorkForm zst zypdbdhzst
fireWorkForm1 fqr zypsqinfodh
fireWorkForm2 jhr1 zypdbdhjhra
fireWorkForm3 jhr2 zypdbdhjhrb
fireWorkForm4 hy zypdbdhhy
fireWorkForm5 ys zypdbdhys
confinedSpaceForm zst zypdbsxzst
confinedSpaceForm1 fqr zypsqinfosx
confinedSpaceForm2 jhr1 zypdbsxjhra
confinedSpaceForm3 jhr2 zypdbsxjhrb
confinedSpaceForm4 hy zypdbsxhy
confinedSpaceForm5 ys zypdbsxys
hoistingWorkForm zst zypdbdzzst
hoistingWorkForm1 fqr zypsqinfodz
hoistingWorkForm2 jhr1 zypdbdzjhr
hoistingWorkForm3 ys zypdbdzys
electricalConnectForm zst zypdbjzzst
electricalConnectForm1 fqr zypsqinfojz
electricalConnectForm2 jhr1 zypdbjzjhr
electricalConnectForm3 ys zypdbjzys
hazardousMediumForm zst zypdbwxzst
hazardousMediumForm1 fqr zypsqinfowx
hazardousMediumForm2 jhr1 zypdbwxjhra
hazardousMediumForm3 jhr2 zypdbwxjhrb
hazardousMediumForm4 ys zypdbwxys
`

it.each(forms.trim().split('\n'))('%s', (line) => {
  const [form, role, page] = line.split(' ')
  expect(pageOfForm(root + form)).toMatchObject({ page, role })
})

it.each([undefined, '', 'workHighForm', `${root}workHighForm9`, `x${root}workHighForm`])(
  '%s is no form',
  (route) => expect(pageOfForm(route)).toBeUndefined(),
)
