/** A document that is open, of whatever kind. */
export interface PagedFile {
  count: number
  /** More pages are being found. */
  growing?: boolean
  page(number: number): Promise<Page>
}

interface Page {
  /** Width by height. */
  shape: number
  /** Fills the canvas. */
  draw(canvas: HTMLCanvasElement, signal: AbortSignal): Promise<unknown>
}

/** No other try will show the file: the message says why. */
export class Unreadable extends Error {}

export const missing = '服务器上没有此文件，可能已被删除'
export const withPassword = '此文件有密码，请下载后打开'
export const withoutPages = '此文件没有可以显示的页，请下载后打开'
export const broken = '此文件已损坏，无法显示'

export type Open = (
  url: string,
  signal: AbortSignal,
  /** Hears how much has arrived, from 0 to 1. */
  tell: (part: number) => void,
) => Promise<PagedFile>
