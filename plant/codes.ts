/*
 * Draws QR codes with zxing-wasm, loading the library's WebAssembly binary from the installed
 * package on disk.
 */
import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'

const wasm = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm')

/** A drawn code that says `text`. */
export async function drawCode(text: string, scale = 1) {
  const file = await readFile(wasm)
  // This must precede `writeBarcode`, or the library would look for its binary by itself.
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(file).buffer } })
  return writeBarcode(text, { format: 'QRCode', scale, addQuietZones: true })
}
