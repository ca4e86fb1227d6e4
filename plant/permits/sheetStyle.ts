/**
 * Styles the printed permit and is placed in the page's style element by htmlPage. Boxes start at
 * half the width and grow, so two short answers share a line while a wide one fills it. The main
 * frame draws the top and left lines and each box its right and bottom ones, which keeps
 * neighbouring borders single. An empty dd shows a dash. In the measures table the columns other
 * than the text shrink to their content. Narrow screens get one answer per line, and print drops
 * the body padding because the page margin replaces it.
 */
export const sheetStyle = `
@page { size: A4; margin: 12mm }
* { box-sizing: border-box; margin: 0 }
body { max-width: 210mm; margin: 0 auto; padding: 12mm; color: #1f2329; background: #fff;
  font: 14px/1.5 'PingFang SC', 'Noto Sans CJK SC', 'Microsoft YaHei', sans-serif; overflow-wrap: anywhere }
header { display: flex; flex-wrap: wrap; align-items: baseline; gap: 4px 12px; margin-bottom: 12px }
h1 { font-size: 24px; letter-spacing: 2px }
header p { color: #5b6472; font-size: 13px }
header strong { margin-left: auto; padding: 2px 10px; border: 1.5px solid; border-radius: 4px }
.blue { color: #0067cc } .orange { color: #a85400 } .green { color: #0b7a4b } .red { color: #c0281f }
main { display: flex; flex-wrap: wrap; border: solid #8f98a5; border-width: 1px 0 0 1px }
dl { display: flex; flex: 1 0 50%; border: solid #8f98a5; border-width: 0 1px 1px 0; break-inside: avoid }
dl.wide { flex-basis: 100% }
dt { flex: 0 0 130px; padding: 6px 8px; background: #f3f5f8; border-right: 1px solid #8f98a5; font-weight: 600 }
dd { flex: 1; min-width: 0; padding: 6px 8px; white-space: pre-wrap }
dd:empty::before { content: '—'; color: #6b7482 }
small { display: block; text-align: right; color: #5b6472; font-size: 12px }
section { flex: 1 0 100%; max-width: 100%; border: solid #8f98a5; border-width: 0 1px 1px 0 }
h2 { padding: 6px 8px; font-size: 1em; background: #f3f5f8 }
table { width: 100%; border-collapse: collapse }
th, td { padding: 5px 8px; border: solid #8f98a5; border-width: 1px 0 0 1px; text-align: left; white-space: pre-line }
th:first-child, td:first-child { border-left: 0 }
tr { break-inside: avoid }
.measures th:not(:nth-child(2)), .measures td:not(:nth-child(2)) { width: 1%; white-space: nowrap; text-align: center }
.measures td:last-child { white-space: normal; min-width: 7.5em }
@media screen and (max-width: 600px) {
  body { padding: 16px 12px }
  h1 { font-size: 20px }
  dl { flex-basis: 100% }
  th, td { padding: 5px }
  .measures td:last-child { min-width: 5em }
}
@media print { body { max-width: none; padding: 0; font-size: 12px; print-color-adjust: exact } }
`
