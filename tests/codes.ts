/*
 * Turns a text into a code that a test can hand to the browser, either as a PNG to be chosen like
 * a file or as a film for its camera.
 */
import { writeFile } from 'node:fs/promises'
import { drawCode } from '../plant/codes.ts'

export async function codePicture(text: string) {
  const { image } = await drawCode(text, 8)
  return {
    name: 'code.png',
    mimeType: 'image/png',
    buffer: Buffer.from(await image!.arrayBuffer()),
  }
}

/** A film of one still frame that Chromium can take for what its camera sees. */
export async function codeFilm(text: string, path: string) {
  const { symbol } = await drawCode(text, 8)
  const [width, height] = [640, 480]
  const light = Buffer.alloc(width * height, 200)
  const [left, top] = [(width - symbol.width) >> 1, (height - symbol.height) >> 1]
  for (let row = 0; row < symbol.height; row++) {
    const from = row * symbol.width
    light.set(symbol.data.subarray(from, from + symbol.width), (top + row) * width + left)
  }
  // Colour has half the width and height of the light, in two planes of 320 by 240, hence half as
  // many bytes. 128 is neutral, so the picture stays grey.
  const colour = Buffer.alloc((width * height) / 2, 128)
  const frame = Buffer.concat([Buffer.from('FRAME\n'), light, colour])
  const head = Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\n`)
  await writeFile(path, Buffer.concat([head, frame, frame]))
}
