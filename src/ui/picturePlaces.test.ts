/*
 * Checks that a list of names fills at least three picture places, with the drawing wherever a
 * name is empty.
 */
import { expect, test } from 'vitest'
import { noPicture, picturePlaces } from './picturePlaces'

const stored = (path: string) => expect.stringMatching(new RegExp(`/sys/common/static/${path}$`))

// An empty name among the first three keeps its place; one after them, as behind the last comma,
// is dropped.
test.each<[string, string | undefined, unknown[]]>([
  ['nothing', undefined, [noPicture, noPicture, noPicture]],
  ['one picture', 'a.jpg', [stored('a.jpg'), noPicture, noPicture]],
  ['three pictures', 'a.jpg,b.jpg,c.jpg', [stored('a.jpg'), stored('b.jpg'), stored('c.jpg')]],
  ['an empty name', 'a.jpg,,c.jpg', [stored('a.jpg'), noPicture, stored('c.jpg')]],
  [
    'more than three',
    'a.jpg,,c.jpg,d.jpg,',
    [stored('a.jpg'), noPicture, stored('c.jpg'), stored('d.jpg')],
  ],
])('%s', (_, list, places) => {
  expect(picturePlaces(list)).toEqual(places)
})
