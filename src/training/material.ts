/** A film or a document to learn from, as the server lists it. */
export interface Material {
  id: string
  title?: string
  cover?: string
  fileUrl?: string
  keyWord?: string
  createTime?: string
}
