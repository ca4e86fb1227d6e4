import { expect, test, vi } from 'vitest'

test.each([
  ['', location.origin],
  ['http://10.0.0.5:9999/', 'http://10.0.0.5:9999'],
  [' 10.0.0.5:9999', 'http://10.0.0.5:9999'],
  ['plant.local:9999', 'http://plant.local:9999'],
])('the server that the settings call "%s" is found at %s', async (apiUrl, address) => {
  vi.resetModules()
  vi.stubGlobal('PLANT_SETTINGS', { apiUrl })
  expect((await import('./config')).config.apiUrl).toBe(address)
})
