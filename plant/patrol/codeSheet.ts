/*
 * Builds a printable HTML page with one card for each risk point, carrying a scannable code of its
 * id. `codeSheet` draws the cards side by side and wraps them in a page with its own styles. The
 * level class on a card sets its colour, which the border takes over.
 */
import { drawCode } from '../codes.ts'
import { escapeHtml } from '../html.ts'
import { levelNames, risks, type Risk } from './risks.ts'

async function card({ id, name, position, level }: Risk): Promise<string> {
  const { svg } = await drawCode(id)
  // Whatever stands before the svg tag has no place inside HTML and is cut off. Turning the fixed
  // size into a viewBox, such as 164 by 164 into "0 0 164 164", lets the code scale with its card.
  const code = svg
    .slice(svg.indexOf('<svg'))
    .replace(/width="(\d+)" height="(\d+)"/, 'viewBox="0 0 $1 $2"')
  return `<li class="level${level}">${code}<h2>${escapeHtml(name)}</h2><p>${escapeHtml(position)}</p><footer><b>${levelNames[level]}</b> ${id}</footer></li>`
}

/** The codes that hang at the risk points, to be scanned from the screen or from paper. */
export async function codeSheet(): Promise<string> {
  // `Promise.all` keeps the order of `risks`, whichever code is ready first.
  const cards = await Promise.all(risks.map(card))
  return `<!doctype html><html lang="zh"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>风险点二维码</title>
<style>
@page { size: A4; margin: 10mm }
* { box-sizing: border-box; margin: 0 }
body { max-width: 210mm; margin: 0 auto; padding: 16px; color: #1f2329; font: 14px/1.4 'PingFang SC', 'Noto Sans CJK SC', 'Microsoft YaHei', sans-serif }
ul { display: grid; grid-template-columns: repeat(auto-fill, minmax(170px, 1fr)); gap: 14px; margin-top: 14px; padding: 0; list-style: none }
li { display: flex; flex-direction: column; padding: 12px; text-align: center; border: 2px solid; border-top-width: 10px; border-radius: 8px; break-inside: avoid }
h2 { color: #1f2329; font-size: 15px; overflow-wrap: anywhere }
p { margin: 2px 0 8px; color: #56616f; font-size: 12px }
footer { margin-top: auto; color: #1f2329 }
.level3 { color: #d3202a } .level2 { color: #e0740c } .level1 { color: #c9a200 } .level0 { color: #2f74e0 }
</style>
<h1>风险点二维码</h1>
<ul>${cards.join('')}</ul>`
}
