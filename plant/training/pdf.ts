/** A page is a heading and its paragraphs. */
export interface PdfPage {
  title: string
  paragraphs: string[]
}

/**
 * A4 in points. PDF counts y from the bottom edge upwards.
 */
const width = 595
const height = 842
const margin = 56

/** Text as the PDF's Chinese font reads it. */
const hex = (text: string) => Buffer.from(text, 'utf16le').swap16().toString('hex')

/** Latin letters and digits take half the room of a Chinese character. */
function lines(text: string, size: number): string[] {
  // Counted in Chinese characters: at size 17 it is (595 - 112) / 17, about 28.4, so a line holds
  // 28 of them or 56 Latin letters.
  const room = (width - 2 * margin) / size
  const found = ['']
  let taken = 0
  for (const letter of text) {
    const needed = letter < '\u2e80' ? 0.5 : 1
    // Closing punctuation may stick out into the margin, so that no line begins with it.
    if (taken + needed > room && !'，。、；：）”'.includes(letter)) {
      found.push('')
      taken = 0
    }
    found.push(found.pop() + letter)
    taken += needed
  }
  return found
}

/**
 * Writes one page's drawing commands from top to bottom. The paragraphs must fit the page, as
 * nothing here begins another.
 */
function drawn({ title, paragraphs }: PdfPage, number: number, count: number): string {
  let y = height - margin - 20
  // Reads y at the moment of the call, so y must be moved before the next text.
  const text = (words: string, size: number, x = margin) =>
    `BT /F1 ${size} Tf ${x} ${y} Td <${hex(words)}> Tj ET\n`
  let content = `0.04 0.31 0.58 rg\n${text(title, 26)}`
  y -= 14
  content += `0.96 0.71 0 rg ${margin} ${y} 64 4 re f\n0.1 0.13 0.18 rg\n`
  y -= 34
  for (const paragraph of paragraphs) {
    for (const line of lines(paragraph, 17)) {
      content += text(line, 17)
      y -= 28
    }
    y -= 8
  }
  y = 36
  return `${content}0.35 0.4 0.46 rg\nBT /F2 11 Tf ${width / 2 - 12} ${y} Td (${number} / ${count}) Tj ET\n`
}

/**
 * A PDF that names a Chinese font without bringing it, as many office programs make them: a reader
 * needs character maps and a font of its own.
 */
export function pdf(pages: PdfPage[]): Uint8Array {
  // Six shared objects come first, then two for each page: the second page is object 9 and its
  // content object 10. Another shared object would shift this number.
  const first = 7
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Count ${pages.length}/Kids[${pages.map((_, index) => `${first + 2 * index} 0 R`).join(' ')}]>>`,
    '<</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UTF16-H/DescendantFonts[4 0 R]>>',
    '<</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 4>>/DW 1000/W[1 95 500 814 939 500]/FontDescriptor 5 0 R>>',
    '<</Type/FontDescriptor/FontName/STSong-Light/Flags 6/FontBBox[-25 -254 1000 880]/ItalicAngle 0/Ascent 880/Descent -120/CapHeight 880/StemV 93>>',
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>',
    ...pages.flatMap((page, index) => {
      // Text is written as hex digits, so the content is plain ASCII and its length in characters
      // is the length in bytes that PDF wants.
      const content = drawn(page, index + 1, pages.length)
      return [
        `<</Type/Page/Parent 2 0 R/MediaBox[0 0 ${width} ${height}]/Resources<</Font<</F1 3 0 R/F2 6 0 R>>>>/Contents ${first + 2 * index + 1} 0 R>>`,
        `<</Length ${content.length}>>stream\n${content}endstream`,
      ]
    }),
  ]
  let file = '%PDF-1.7\n'
  const places = objects.map((object, index) => {
    // A byte offset, true because latin1 writes each character as one byte.
    const place = file.length
    file += `${index + 1} 0 obj\n${object}\nendobj\n`
    // Each entry must be exactly 20 bytes, hence the space before the line break.
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const table = file.length
  // One more than the objects, for the free entry 0.
  const size = objects.length + 1
  file += `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}`
  file += `trailer<</Size ${size}/Root 1 0 R>>\nstartxref\n${table}\n%%EOF\n`
  return Buffer.from(file, 'latin1')
}
