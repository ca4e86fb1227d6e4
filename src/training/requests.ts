import { request } from '../shell/request'

/** A film or a document to learn from, as the server lists it. */
export interface Material {
  id: string
  title?: string
  cover?: string
  fileUrl?: string
  keyWord?: string
  createTime?: string
}

export const listMaterials = request(
  '/el/elDocumentInfo/getDocList',
  'pageNo',
  'type',
  'serchname',
).gives<{ records?: Material[] }>()

export const startStudy = request(
  '/el/elDocumentStudy/startStudy',
  'userId',
  'docId',
).gives<string>()

export const stopStudy = request('/el/elDocumentStudy/stopStudy', 'studyId')
