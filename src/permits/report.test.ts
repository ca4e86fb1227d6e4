import { expect, it, vi } from 'vitest'
import { safeReportAddress } from './report'

vi.mock('@/shell/config', () => ({ config: { apiUrl: 'http://plant:9999' } }))

const report = 'http://plant:9999/qorvel/view/743951770757451776?id=5'

it.each([
  [report, report],
  [undefined, undefined],
  ['', undefined],
  ['http://', undefined],
  ['javascript:alert(1)', undefined],
  ['http://plant:9999.example.org/qorvel/view/1', undefined],
  ['http://plant:9999/qorvel/view/../../sys/common/static/a.html', undefined],
  ['http://plant:9999/qorvel/view/%2e%2e/%2e%2e/a.html', undefined],
  ['//plant:9999/qorvel/view/1', 'http://plant:9999/qorvel/view/1'],
])('%s is shown as %s', (asked, address) => expect(safeReportAddress(asked)).toBe(address))
