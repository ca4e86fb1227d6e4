import { request } from '../shell/request'
import type { Material } from './material'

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
