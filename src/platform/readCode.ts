import { prepareZXingModule, purgeZXingModule, readBarcodes } from 'zxing-wasm/reader'
import wasm from 'zxing-wasm/reader/zxing_reader.wasm?url'

const overrides = { locateFile: () => wasm }

/** Fetches what reads codes; the package itself would keep a failed download for good. */
export async function loadReader() {
  try {
    await prepareZXingModule({ overrides, fireImmediately: true })
  } catch (error) {
    purgeZXingModule()
    throw error
  }
  return readCode
}

const longestEdge = 2000
const canvas = document.createElement('canvas')
const context = canvas.getContext('2d', { willReadFrequently: true })!

/** The text of a code of any type in a photo or in what the camera sees now, untouched. */
async function readCode(source: Blob | HTMLVideoElement): Promise<string | undefined> {
  const live = source instanceof HTMLVideoElement
  const picture = live ? source : await createImageBitmap(source)
  const width = live ? source.videoWidth : picture.width
  const height = live ? source.videoHeight : picture.height
  const scale = Math.min(1, longestEdge / Math.max(width, height))
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const pixels = context.getImageData(0, 0, canvas.width, canvas.height)
  const [code] = await readBarcodes(pixels, { maxNumberOfSymbols: 1 })
  return code?.text
}
