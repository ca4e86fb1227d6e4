import { expect, test } from 'vitest'
import { studies } from './study'

const ours = `${location.origin}/sys/common/static/a.doc`

test.each([
  ['videoxigua', { vidurl: 'a.MP4' }, { kind: 'film', file: ours.replace('doc', 'MP4') }],
  ['videoxigua', { vidurl: 'a.AVI' }, { kind: 'other' }],
  ['videoinfo', { vidurl: 'a.mp4' }, { kind: 'film', turned: true }],
  ['pdfinfo', { pdfurl: 'a.b.PDF' }, { kind: 'pdf' }],
  ['pdfinfo', { pdfurl: 'a #1.pdf' }, { kind: 'pdf' }],
  ['pdfinfo', { pdfurl: 'https://files.example.com/a.pdf?size=2' }, { kind: 'pdf' }],
  ['pdfinfo', { pdfurl: 'a.pptx' }, { kind: 'slides' }],
  ['pdfinfo', { pdfurl: 'a.ppt' }, { kind: 'other' }],
  ['pdfinfo', {}, { file: undefined }],
  // Only what lies on the plant's own server is downloaded without a question.
  ['jiaoyupx', { pdfurl: ours }, { downloads: true }],
  ['jiaoyupx', { pdfurl: 'https://files.example.com/a.doc' }, { downloads: false }],
  ['jiaoyupx', { pdfurl: `${location.origin}1/a.doc` }, { downloads: false }],
])('%s with %o shows %o', (page, query, study) => {
  expect(studies[page]!(query)).toMatchObject(study)
})
