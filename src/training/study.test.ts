/*
 * Checks how a page's name and query become a study, first for calls from within the app and then
 * for links, where a file from another origin must wait for a tap.
 */
import { expect, test } from 'vitest'
import { studyOf } from './study'

const ours = `${location.origin}/sys/common/static/a.doc`

test.each([
  ['film', { vidurl: 'a.MP4' }, { kind: 'film', file: ours.replace('doc', 'MP4') }],
  ['filmByLink', { vidurl: 'a.mp4' }, { kind: 'film', turned: true }],
  ['paper', { pdfurl: 'a.b.PDF' }, { kind: 'pdf' }],
  ['paper', { pdfurl: 'a #1.pdf' }, { kind: 'pdf' }],
  ['paper', { pdfurl: 'https://files.example.com/a.pdf?size=2' }, { kind: 'pdf' }],
  ['paper', { pdfurl: 'a.pptx' }, { kind: 'slides' }],
  ['paper', { pdfurl: 'a.ppt' }, { kind: 'other' }],
  ['paper', { pdfurl: 'a.pdf', pdfid: '7' }, { counts: true, docId: '7' }],
  ['paper', { pdfurl: 'a.pdf', isLook: true }, { counts: false }],
  ['paper', {}, { file: undefined }],
])('%s with %o shows %o', (page, query, study) => {
  // Compares only the fields that a row names; the others are free.
  expect(studyOf(page, query)).toMatchObject(study)
})

// The origin with a 1 behind it begins with the same text as our own but is another one: port 3000
// would become 30001. Comparing beginnings would let it through.
test.each([
  ['education', { pdfurl: ours }, false],
  ['education', { pdfurl: 'https://files.example.com/a.doc' }, true],
  ['education', { pdfurl: `${location.origin}1/a.doc` }, true],
  ['paper', { pdfurl: 'upload/a.pdf' }, false],
  ['paper', { pdfurl: 'https://files.example.com/a.pdf' }, true],
  ['paper', { vidurl: 'a.mp4', pdfurl: 'https://files.example.com/a.pdf' }, true],
  ['paperPreview', { pdfurl: '//files.example.com/a.pdf' }, true],
  ['filmByLink', { vidurl: 'https://files.example.com/a.mp4' }, true],
])('whether what a link brings to %s with %o waits for a tap: %s', (page, query, waits) => {
  const { kind, downloads, note } = studyOf(page, query, true)
  // The education page is of kind "other" even for our own files, so the missing automatic
  // download and the wording of the note have to tell the cases apart.
  expect(kind === 'other' && !downloads && note?.includes('确认可信后再下载')).toBe(waits)
})
