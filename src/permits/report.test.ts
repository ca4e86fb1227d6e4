/*
 * Checks that an address is shown only if, once resolved, it is the report root followed by a
 * number and an id.
 */
import { expect, it, vi } from 'vitest'
import { safeReportAddress } from './report'

vi.mock('@/shell/config', () => ({ config: { apiUrl: 'http://plant:9999' } }))

const report = 'http://plant:9999/qorvel/view/743951770757451776?id=5'

// `new URL` resolves `..` and `%2e%2e` before the comparison, while `..;` and `%2f` survive it and
// fail on the pattern. An address without a scheme takes that of the page.
it.each([
  [report, report],
  [undefined, undefined],
  ['', undefined],
  ['http://', undefined],
  ['javascript:alert(1)', undefined],
  ['http://plant:9999.example.org/qorvel/view/1', undefined],
  ['http://plant:9999/qorvel/view/../../sys/common/static/a.html', undefined],
  ['http://plant:9999/qorvel/view/%2e%2e/%2e%2e/a.html', undefined],
  ['http://plant:9999/qorvel/view/..;/..;/sys/common/static/a.html', undefined],
  ['http://plant:9999/qorvel/view/..%3b/..%3b/sys/common/static/a.html', undefined],
  ['http://plant:9999/qorvel/view/..%2f..%2fsys/common/static/a.html?id=5', undefined],
  ['http://plant:9999/qorvel/view/1;/../../../sys/common/static/a.html?id=5', undefined],
  [`${report}&page=/a.html`, undefined],
  [`${report}#a`, undefined],
  ['//plant:9999/qorvel/view/1?id=a%2Fb-7', 'http://plant:9999/qorvel/view/1?id=a%2Fb-7'],
])('%s is shown as %s', (asked, address) => expect(safeReportAddress(asked)).toBe(address))
