import { BarcodeDetector, prepareZXingModule } from 'barcode-detector/ponyfill'
import wasm from 'zxing-wasm/reader/zxing_reader.wasm?url'

prepareZXingModule({
  overrides: {
    locateFile: (file: string, prefix: string) => (file.endsWith('.wasm') ? wasm : prefix + file),
  },
})

const detector = new BarcodeDetector()

/** The text of the first code in a picture or a running film, untouched. */
export async function readCode(source: ImageBitmapSource): Promise<string | undefined> {
  const [code] = await detector.detect(source)
  return code?.rawValue
}
