import { config } from '@/shell/config'
import { storedFile } from '@/shell/files'
import { webAddress } from './address'

/** What a study page shows, and for which material it counts the time. */
interface Study {
  /** `other` can only be downloaded. */
  kind: 'film' | 'pdf' | 'slides' | 'other'
  file?: string
  docId?: string | number
  cover?: string
  /** The film lies along the long side of the phone from the start. */
  turned?: boolean
  /** The download starts by itself. */
  downloads?: boolean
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

/** Told by how the file's name ends. */
function kindOfDocument(path = ''): Study['kind'] {
  const ending = path.slice(path.lastIndexOf('.') + 1).toLowerCase()
  if (ending === 'pdf') return 'pdf'
  return ending === 'pptx' ? 'slides' : 'other'
}

const camera: Study = {
  kind: 'film',
  file: webAddress(config.cameraStream),
  missing: '没有可播放的摄像头视频，请在 config.js 的 cameraStream 中填写 http 或 https 地址',
}

const demonstration: Study = { kind: 'film', file: webAddress('static/film.mp4') }

/** The pages that show something to learn from, by their names. */
export const studies: Record<string, (query: Partial<StudyQuery>) => Study> = {
  videoxigua: ({ vidid, vidurl, vidimgurl }) => ({
    kind: 'film',
    file: storedFile(vidurl),
    docId: vidid,
    cover: webAddress(vidimgurl),
  }),
  videoinfo: ({ vidid, vidurl }) => ({
    kind: 'film',
    file: storedFile(vidurl),
    docId: vidid,
    turned: true,
  }),
  pdfinfo: ({ pdfid, pdfurl }) => ({
    kind: kindOfDocument(pdfurl),
    file: storedFile(pdfurl),
    docId: pdfid,
  }),
  webviewkk: ({ pdfurl }) => ({ kind: 'pdf', file: webAddress(pdfurl) }),
  jiaoyupx: ({ pdfurl }) => {
    const file = webAddress(pdfurl)
    // Anybody can write a link: what lies elsewhere is downloaded only at a tap.
    const ours = webAddress(`${config.apiUrl}/`)!
    return { kind: 'other', file, downloads: file?.startsWith(ours) }
  },
  videoplay: ({ vidurl }) => (vidurl || !camera.file ? camera : { kind: 'film' }),
  zyxqshouxkj: () => camera,
  zylqshouxkj: () => ({ ...demonstration, docId: 666 }),
  videoplayer: () => demonstration,
  videodemo: () => demonstration,
}
