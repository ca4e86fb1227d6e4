import { config } from '@/shell/config'
import { storedFile } from '@/shell/files'
import { webAddress } from './address'

/** What a study page shows. */
export interface Study {
  /** `other` can only be downloaded. */
  kind: 'film' | 'pdf' | 'slides' | 'other'
  file?: string
  /** The server is told of the time spent on the page. */
  counts?: boolean
  docId?: string | number
  cover?: string
  /** The film lies along the long side of the phone from the start. */
  turned?: boolean
  /** The download starts by itself. */
  downloads?: boolean
  /** What the page says beside the download. */
  note?: string
}

export interface StudyQuery {
  vidid: string
  vidurl: string
  vidimgurl: string
  pdfid: string
  pdfurl: string
  /** The paper is nothing to learn from: its time does not count. */
  isLook: boolean
}

/** Told by how the file's name ends; a whole address may go on after it. */
export function kindOfDocument(path?: string): Study['kind'] {
  const [address = ''] = (storedFile(path) ?? '').split(/[?#]/)
  const ending = address.slice(address.lastIndexOf('.') + 1).toLowerCase()
  if (ending === 'pdf') return 'pdf'
  return ending === 'pptx' ? 'slides' : 'other'
}

const storedFilm = ({ vidid, vidurl }: Partial<StudyQuery>): Study => ({
  kind: 'film',
  file: storedFile(vidurl),
  counts: true,
  docId: vidid,
})

const camera = (): Study => ({ kind: 'film', file: webAddress(config.cameraStream), counts: true })
const demonstration = (): Study => ({ kind: 'film', file: webAddress('static/film.mp4') })

/** The pages that show something to learn from, by their names. */
const studies: Record<string, (query: Partial<StudyQuery>) => Study> = {
  film: (query) => ({ ...storedFilm(query), cover: webAddress(query.vidimgurl) }),
  filmByLink: (query) => ({ ...storedFilm(query), turned: true }),
  paper: ({ pdfid, pdfurl, isLook }) => ({
    kind: kindOfDocument(pdfurl),
    file: storedFile(pdfurl),
    counts: !isLook,
    docId: pdfid,
    note: '此文件不能在这里查看，请下载后打开',
  }),
  paperPreview: ({ pdfurl }) => ({ kind: 'pdf', file: webAddress(pdfurl) }),
  education: ({ pdfurl }) => ({
    kind: 'other',
    file: webAddress(pdfurl),
    downloads: true,
    note: '文件正在下载，未开始时请点击下方按钮',
  }),
  filmPlay: ({ vidurl }) => (vidurl ? camera() : { ...camera(), file: undefined }),
  newPlantConfinedSpace: camera,
  oldPlantConfinedSpace: () => ({ ...demonstration(), counts: true, docId: 666 }),
  filmPlayer: demonstration,
  sampleFilm: demonstration,
}

const originOf = (address: string) => new URL(address, location.href).origin

/** Anybody can write a link: what it brings from elsewhere is not shown as the plant's, only downloaded at a tap. */
export function studyOf(name: string, query: Partial<StudyQuery>, fromLink = false): Study {
  const study = studies[name]!(query)
  const own = [location.href, config.apiUrl, camera().file ?? ''].map(originOf)
  const { file } = study
  if (!fromLink || !file || own.includes(originOf(file))) return study
  return { kind: 'other', file, note: `此文件来自 ${new URL(file).host}，确认可信后再下载` }
}
