/*
 * Checks by example how query values are read and which texts `webAddress` accepts.
 */
import { expect, test } from 'vitest'
import { getQuery, webAddress } from './address'

// `imgurl=c` is no match for `url`, as a part must begin with the name; `100%合格` cannot be decoded
// and comes back as it is.
test.each([
  ['?url=http://a/b.mp4&imgurl=c', 'url', 'http://a/b.mp4'],
  ['?imgurl=c&url=first&url=second', 'url', 'first'],
  ['?imgurl=c', 'url', null],
  ['?url=', 'url', ''],
  ['?url=a%2Fb%20c+d', 'url', 'a/b c+d'],
  ['?url=http://a/100%合格.mp4', 'url', 'http://a/100%合格.mp4'],
  ['?file=http://a/b?id=7', 'file', 'http://a/b?id=7'],
])('reads of %s the value of %s', (search, name, value) => {
  expect(getQuery(name, search)).toBe(value)
})

test('opens web addresses only', () => {
  expect(webAddress('http://a/安全 培训.pdf')).toBe(
    'http://a/%E5%AE%89%E5%85%A8%20%E5%9F%B9%E8%AE%AD.pdf',
  )
  expect(webAddress('/static/sr.svg')).toBe(`${location.origin}/static/sr.svg`)
  // The empty text is turned away before parsing, the others by their protocol.
  for (const other of ['javascript:alert(1)', 'data:text/html,x', 'blob:x', 'rtsp://a:554/b', ''])
    expect(webAddress(other)).toBeUndefined()
})
