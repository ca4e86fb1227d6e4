import { expect, test } from 'vitest'
import { studies } from './study'

const ours = `${location.origin}/sys/common/static/a.doc`

test.each([
  ['film', { vidurl: 'a.MP4' }, { kind: 'film', file: ours.replace('doc', 'MP4') }],
  ['film', { vidurl: 'a.AVI' }, { kind: 'other' }],
  ['filmByLink', { vidurl: 'a.mp4' }, { kind: 'film', turned: true }],
  ['paper', { pdfurl: 'a.b.PDF' }, { kind: 'pdf' }],
  ['paper', { pdfurl: 'a #1.pdf' }, { kind: 'pdf' }],
  ['paper', { pdfurl: 'https://files.example.com/a.pdf?size=2' }, { kind: 'pdf' }],
  ['paper', { pdfurl: 'a.pptx' }, { kind: 'slides' }],
  ['paper', { pdfurl: 'a.ppt' }, { kind: 'other' }],
  ['paper', {}, { file: undefined }],
  // Only what lies on the plant's own server is downloaded without a question.
  ['education', { pdfurl: ours }, { downloads: true }],
  ['education', { pdfurl: 'https://files.example.com/a.doc' }, { downloads: false }],
  ['education', { pdfurl: `${location.origin}1/a.doc` }, { downloads: false }],
])('%s with %o shows %o', (page, query, study) => {
  expect(studies[page]!(query)).toMatchObject(study)
})
