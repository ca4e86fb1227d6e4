import { readFileSync } from 'node:fs'
import { daysAgo } from '../dates.ts'
import { coverPath, type Subject } from './covers.ts'
import { longHandbook, oneSheet } from './documents.ts'

/** A film or a document that people learn from. */
export interface Material {
  id: string
  /** 0 film, 1 document. */
  type: 0 | 1
  title: string
  cover: string
  fileUrl: string
  keyWord: string
  createTime: string
  remarks: string
}

const film = 'training/受限空间作业安全三步_1714953600000.mp4'
const deck = 'training/危险化学品安全培训_1714953600001.pptx'
const sheet = 'training/受限空间作业安全须知_1714953600002.pdf'
const handbook = 'training/岗位安全操作手册 100%修订 #2_1714953600003.PDF'
const form = 'training/安全生产承诺书_1714953600004.doc'

/** Newest first. Every film is the same short one. */
const rows: [title: string, keyWord: string, file: string, subject?: Subject][] = [
  ['受限空间作业安全三步', '受限空间,通风,检测,监护', film, 'tank'],
  ['危险化学品安全培训', '危化品,二硫化碳,硫化氢', deck, 'drop'],
  ['动火作业前的十项检查', '动火作业', film, 'fire'],
  ['进入受限空间作业安全须知', '受限空间', sheet, 'tank'],
  ['粘胶车间岗位安全操作手册', '操作规程,岗位', handbook, 'gear'],
  ['二硫化碳泄漏应急处置', '二硫化碳,应急', film, 'drop'],
  ['正压式空气呼吸器佩戴方法', '呼吸器', film, 'mask'],
  ['登高作业安全带的正确使用', '登高,安全带', film, 'height'],
  ['安全生产承诺书（打印后签字交班长）', '承诺书', form],
  ['灭火器的选择与使用', '消防', film, 'fire'],
  ['触电事故急救：心肺复苏', '触电,急救,心肺复苏', film, 'bolt'],
  ['硫酸灼伤的现场急救', '硫酸,急救', film, 'drop'],
  ['吊装作业指挥手势', '吊装', film],
  ['压榨机伤害事故警示', '机械伤害,警示教育', film, 'gear'],
  ['临时用电安全要求', '临时用电', film, 'bolt'],
  ['厂内叉车安全驾驶', '叉车,厂内交通', film, 'gear'],
  ['夏季防暑降温知识', '', film],
]

export const practiceMaterials = (): Material[] =>
  rows.map(([title, keyWord, fileUrl, subject], index) => ({
    id: String(666 - index),
    type: fileUrl === film ? 0 : 1,
    title,
    cover: subject ? coverPath(subject) : '',
    fileUrl,
    keyWord,
    createTime: daysAgo(2 + index * 9),
    remarks: '',
  }))

const read = (path: string) => readFileSync(new URL(path, import.meta.url))

export const practiceFiles = (): [path: string, content: Uint8Array][] => [
  [film, read('../../public/static/film.mp4')],
  [deck, read('chemicals.pptx')],
  [sheet, oneSheet()],
  [handbook, longHandbook()],
  [form, Buffer.from(String.raw`{\rtf1\ansi\uc0 \u23433\u20840\u25215\u35834\u20070}`)],
]
