/** Drawn papers of contractors. Nothing on them is anybody's: names, numbers and seals are made up. */
import { escapeHtml } from '../html.ts'

/**
 * `y` is the baseline of the letters, not their top. The words are escaped, but `more` goes into
 * the tag as it stands, so pass only fixed attributes there and put names or other input in
 * `words`.
 */
const text = (x: number, y: number, size: number, words: string, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" ${more}>${escapeHtml(words)}</text>`
const middle = 'text-anchor="middle"'

/**
 * The viewBox keeps the drawing's own units while width and height are doubled, so a sheet of 480
 * by 640 is shown at 960 by 1280. The footer words come after `drawing` and therefore lie on top
 * of it, 32 units above the lower edge. `drawing` is inserted unescaped.
 */
const sheet = (width: number, height: number, drawing: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * 2}" height="${height * 2}" font-family="'Noto Sans SC','PingFang SC','Microsoft YaHei',sans-serif" fill="#26303b">${drawing}${text(width / 2, height - 32, 14, '练习样本', 'text-anchor="middle" fill="#9aa5b1"')}</svg>`

/** A round red seal with the holder's name on its rim. */
const seal = (x: number, y: number, holder: string) => {
  // Spreading splits by code point, so a rare character made of two UTF-16 units stays one letter.
  const letters = [...holder]
  const rim = letters.map((letter, index) => {
    // Turns are spread evenly around the top. Five letters are 50 degrees apart and stand at -100,
    // -50, 0, 50 and 100. The whole arc stays under 250 degrees however long the name is, which
    // leaves the bottom of the rim open. With no letters this never runs, so nothing is divided by
    // zero.
    const turn = (index - (letters.length - 1) / 2) * (250 / letters.length)
    // The letter is placed straight above the origin and then rotated about it. That works because
    // the group below moves the origin to the seal's centre.
    return text(0, -41, 11, letter, `${middle} transform="rotate(${turn.toFixed(1)})"`)
  })
  // The star and the letters inherit the red fill of the group; the circle has to switch it off.
  return (
    `<g transform="translate(${x} ${y})" fill="#d3312a" opacity=".8"><circle r="56" fill="none" stroke="#d3312a" stroke-width="3"/>` +
    `<path d="M0-17l4 12h13L6 3l4 13L0 8l-10 8 4-13-11-8h13z"/>${rim.join('')}</g>`
  )
}

/** Lines of "label value", long values broken after so many letters. */
function lines(rows: [label: string, value: string][], x: number, y: number, letters: number) {
  const drawn: string[] = []
  // The baseline of the next line. It carries over from row to row, so a long value pushes the
  // later rows down.
  let at = y
  for (const [label, value] of rows) {
    drawn.push(text(x, at, 16, label, 'fill="#7a5a2a"'))
    // An empty value still makes one pass, or the next label would be drawn over this one. With 17
    // letters a line, a value of 40 is cut at 0, 17 and 34 and takes three lines. `letters` must
    // be above zero, or the loop would not end.
    for (let from = 0; from < Math.max(1, value.length); from += letters) {
      drawn.push(text(x + 100, at, 16, value.slice(from, from + letters)))
      at += 26
    }
    at += 12
  }
  return drawn.join('')
}

/** A company's licence: portrait, with a patterned border. */
export const licence = (title: string, holder: string, rows: [string, string][]) =>
  sheet(
    480,
    640,
    '<rect width="480" height="640" fill="#fdfaf1"/><rect x="16" y="16" width="448" height="608" fill="none" stroke="#c9a14e" stroke-width="8"/>' +
      '<rect x="28" y="28" width="424" height="584" fill="none" stroke="#c9a14e" stroke-width="1.5" stroke-dasharray="6 3"/>' +
      '<circle cx="240" cy="84" r="28" fill="#d3312a"/><path fill="#ffd75e" d="M240 62l5 15h16l-13 9 5 16-13-10-13 10 5-16-13-9h16z"/>' +
      text(240, 158, 34, title, `${middle} font-weight="700" letter-spacing="4"`) +
      lines([['名　　称', holder], ...rows], 56, 218, 17) +
      seal(368, 530, holder),
  )

/** A person's certificate for special work, the size of a card. */
export const workCard = (name: string, trade: string, number: string, until: string) =>
  sheet(
    540,
    340,
    '<rect width="540" height="340" rx="18" fill="#f3f8fd"/><path d="M0 18A18 18 0 0 1 18 0h504a18 18 0 0 1 18 18v54H0z" fill="#1f6fb8"/>' +
      text(
        270,
        47,
        26,
        '特种作业操作证',
        `${middle} fill="#fff" font-weight="700" letter-spacing="3"`,
      ) +
      '<rect x="30" y="96" width="120" height="156" fill="#cfe0ef"/><circle cx="90" cy="152" r="30" fill="#e9b98f"/><path d="M58 146a32 32 0 0 1 64 0z" fill="#f2b90c"/><path d="M40 252a50 58 0 0 1 100 0z" fill="#3d5a78"/>' +
      lines(
        [
          ['姓　　名', name],
          ['作业类别', trade],
          ['证　　号', number],
          ['有效期至', until],
        ],
        176,
        122,
        24,
      ) +
      seal(462, 264, '练习工厂安全培训专用章'),
  )

/** A page of a work plan: what is to be done, in order, and a sketch of the place. */
export const planPage = (title: string, holder: string, steps: string[]) =>
  sheet(
    480,
    640,
    '<rect width="480" height="640" fill="#fff" stroke="#c5ced8" stroke-width="2"/>' +
      text(240, 62, 25, title, `${middle} font-weight="700"`) +
      text(240, 90, 15, `编制：${holder}`, `${middle} fill="#5c6875"`) +
      '<path d="M40 108h400" stroke="#26303b"/>' +
      steps.map((step, index) => text(44, 142 + index * 32, 17, `${index + 1}. ${step}`)).join('') +
      '<g transform="translate(40 376)" fill="none" stroke="#5c7894" stroke-width="3"><rect width="400" height="220" fill="#f4f7fa"/><circle cx="112" cy="104" r="56" fill="#d6e4f0"/><rect x="216" y="52" width="136" height="92" fill="#fbe7c6" stroke="#c58a1e"/><path d="M168 104h48M0 184h400"/><path d="M196 28h176v140H196z" stroke="#d3312a" stroke-dasharray="10 6"/></g>' +
      text(152, 486, 16, '设备', middle) +
      text(324, 480, 16, '作业区', middle) +
      text(60, 584, 15, '消防通道，不得占用') +
      text(428, 398, 14, '警戒线', 'text-anchor="end" fill="#d3312a"') +
      seal(392, 560, holder),
  )
