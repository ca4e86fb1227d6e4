import { config } from '@/shell/config'
import { storedFile } from '@/shell/files'
import { webAddress } from './address'

/** What a study page shows, and for which material it counts the time. */
export interface Study {
  /** `other` can only be downloaded. */
  kind: 'film' | 'pdf' | 'slides' | 'other'
  file?: string
  docId?: string | number
  cover?: string
  /** The film lies along the long side of the phone from the start. */
  turned?: boolean
  /** The download starts by itself. */
  downloads?: boolean
  /** What the page says beside the download. */
  note?: string
  /** What the page says without a file. */
  missing?: string
}

export interface StudyQuery {
  vidid: string
  vidurl: string
  vidimgurl: string
  pdfid: string
  pdfurl: string
}

/** Told by how the file's name ends; a whole address may go on after it. */
export function kindOfDocument(path?: string): Study['kind'] {
  const [address = ''] = (storedFile(path) ?? '').split(/[?#]/)
  const ending = address.slice(address.lastIndexOf('.') + 1).toLowerCase()
  if (ending === 'pdf') return 'pdf'
  return ending === 'pptx' ? 'slides' : 'other'
}

const notHere = '此文件不能在这里查看，请下载后打开'

/** Kinds of films that no phone's browser plays. */
const kindOfFilm = (path = '') =>
  /\.(avi|wmv|asf|flv|rm|rmvb|mpg|mpeg|vob)$/i.test(path) ? 'other' : 'film'

const camera: Study = {
  kind: 'film',
  file: webAddress(config.cameraStream),
  missing: '没有可播放的摄像头视频，请在 config.js 的 cameraStream 中填写 http 或 https 地址',
}

const demonstration: Study = { kind: 'film', file: webAddress('static/film.mp4') }

/** The pages that show something to learn from, by their names. */
const studies: Record<string, (query: Partial<StudyQuery>) => Study> = {
  film: ({ vidid, vidurl, vidimgurl }) => ({
    kind: kindOfFilm(vidurl),
    note: notHere,
    file: storedFile(vidurl),
    docId: vidid,
    cover: webAddress(vidimgurl),
  }),
  filmByLink: ({ vidid, vidurl }) => ({
    kind: kindOfFilm(vidurl),
    note: notHere,
    file: storedFile(vidurl),
    docId: vidid,
    turned: true,
  }),
  paper: ({ pdfid, pdfurl }) => ({
    kind: kindOfDocument(pdfurl),
    note: notHere,
    file: storedFile(pdfurl),
    docId: pdfid,
  }),
  paperPreview: ({ pdfurl }) => ({ kind: 'pdf', file: webAddress(pdfurl) }),
  education: ({ pdfurl }) => ({
    kind: 'other',
    file: webAddress(pdfurl),
    downloads: true,
    note: '文件正在下载，未开始时请点击下方按钮',
  }),
  filmPlay: ({ vidurl }) => (vidurl || !camera.file ? camera : { kind: 'film' }),
  newPlantConfinedSpace: () => camera,
  oldPlantConfinedSpace: () => ({ ...demonstration, docId: 666 }),
  filmPlayer: () => demonstration,
  sampleFilm: () => demonstration,
}

/** A file that lies neither with the app nor with the plant's server. */
function foreignFile({ vidurl, pdfurl }: Partial<StudyQuery>) {
  const ours = [location.origin, config.apiUrl].map((root) => webAddress(`${root}/`)!)
  return [vidurl, pdfurl]
    .map(webAddress)
    .find((file) => file && !ours.some((root) => file.startsWith(root)))
}

/** Anybody can write a link: what it brings from elsewhere is not shown as the plant's, only downloaded at a tap. */
export function studyOf(name: string, query: Partial<StudyQuery>, fromLink = false): Study {
  const file = fromLink ? foreignFile(query) : undefined
  if (!file) return studies[name]!(query)
  return { kind: 'other', file, note: `此文件来自 ${new URL(file).host}，确认可信后再下载` }
}
