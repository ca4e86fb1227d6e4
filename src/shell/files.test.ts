/*
 * Checks how stored names become addresses under the static folder, one by one and as lists.
 */
import { expect, test } from 'vitest'
import { storedFile, storedFiles } from './files'

const folder = `${location.origin}/sys/common/static/`

// A percent sign in a stored name is an ordinary sign, so `%E9` becomes `%25E9`, while a whole
// http address passes unchanged. `..` is refused as a part between slashes; with backslashes it is
// encoded as one name.
test.each([
  [
    'upload/2024/5/阀门_1714953600000.jpg',
    `${folder}upload/2024/5/%E9%98%80%E9%97%A8_1714953600000.jpg`,
  ],
  ['a/资质 [1]+(2).pdf', `${folder}a/%E8%B5%84%E8%B4%A8%20%5B1%5D%2B(2).pdf`],
  ['a/100% #2?.jpg', `${folder}a/100%25%20%232%3F.jpg`],
  ['a/%E9%98%80.jpg', `${folder}a/%25E9%2598%2580.jpg`],
  ['a/灭火🔥.mp4', `${folder}a/%E7%81%AD%E7%81%AB%F0%9F%94%A5.mp4`],
  ['a/灭火\ud83d', `${folder}a/%E7%81%AD%E7%81%AB%EF%BF%BD`],
  ['httpd/a.jpg', `${folder}httpd/a.jpg`],
  [
    'https://files.plant/%E9%98%80%20[1].jpg?size=2',
    'https://files.plant/%E9%98%80%20[1].jpg?size=2',
  ],
  ['HTTP://10.0.0.5/a b.jpg', 'HTTP://10.0.0.5/a b.jpg'],
  ['javascript:alert(1)', `${folder}javascript%3Aalert(1)`],
  ['..\\..\\login', `${folder}..%5C..%5Clogin`],
  ['../../login', undefined],
  ['a/../../login', undefined],
  ['', undefined],
  [null, undefined],
])('the stored file %s is at %s', (path, address) => {
  expect(storedFile(path)).toBe(address)
})

test('a list of files leaves out empty names', () => {
  // Of the four pieces the second is blank once trimmed and the last is empty.
  expect(storedFiles('a.jpg, ,b [1].pdf,')).toEqual([`${folder}a.jpg`, `${folder}b%20%5B1%5D.pdf`])
  expect(storedFiles(['a.jpg', 'b.jpg'])).toHaveLength(2)
  expect(storedFiles(7)).toEqual([`${folder}7`])
  expect(storedFiles(null)).toEqual([])
})
