/*
 * Draws the two area maps of the plant as SVG text, with each building coloured by its risk level.
 * The areas are plain tables of buildings and roads; `map` lays out ground, roads, title and key,
 * and calls `drawn` for each building. The finished maps are made once, when the module loads, and
 * exported with the paths they are stored under.
 */
import { levelNames, type Level } from './risks.ts'

/**
 * `x` and `y` are the upper left corner, in units of a canvas of 1600 by 1100. The top 90 units
 * belong to the title bar.
 */
type Building = [name: string, level: Level, x: number, y: number, width: number, height: number]

interface Area {
  title: string
  buildings: Building[]
  /** Lines of the road net, as the commands of an SVG path. */
  roads: string
}

const colours: Record<Level, [fill: string, edge: string, ink: string]> = {
  '3': ['#e5383b', '#a4161a', '#fff'],
  '2': ['#f78c1f', '#b85c00', '#2b1600'],
  '1': ['#ffd60a', '#b89500', '#2b2300'],
  '0': ['#3a86ff', '#1553b8', '#fff'],
}

const oldArea: Area = {
  title: '老区四色图',
  roads: 'M0 470H1600M0 850H1600M420 90V1100M860 90V1100M1240 90V1100',
  buildings: [
    ['办公楼', '0', 50, 130, 320, 130],
    ['食堂', '0', 50, 290, 150, 130],
    ['消防气防站', '0', 230, 290, 140, 130],
    ['原液车间', '2', 470, 130, 190, 290],
    ['黄化岗位', '3', 680, 130, 130, 290],
    ['纺练车间', '1', 910, 130, 280, 290],
    ['成品库', '0', 1290, 130, 260, 290],
    ['机修班', '1', 50, 520, 150, 280],
    ['化验中心', '1', 230, 520, 140, 280],
    ['碱站', '1', 470, 520, 150, 280],
    ['酸站', '2', 650, 520, 160, 280],
    ['冷冻站', '1', 910, 520, 120, 280],
    ['冷凝回收装置', '2', 1050, 520, 140, 280],
    ['二硫化碳罐区', '3', 1290, 520, 260, 280],
    ['污水处理站', '1', 50, 900, 320, 170],
    ['循环水泵房', '1', 470, 900, 340, 170],
    ['热电车间', '2', 910, 900, 280, 170],
    ['危废暂存间', '2', 1290, 900, 260, 170],
  ],
}

const newArea: Area = {
  title: '新区四色图',
  roads: 'M0 400H1600M0 780H1600M560 90V1100M1100 90V780',
  buildings: [
    ['控制中心', '0', 50, 130, 200, 220],
    ['综合楼', '0', 280, 130, 230, 220],
    ['氨纶纺丝楼', '1', 610, 130, 440, 220],
    ['成品库', '0', 1150, 130, 400, 220],
    ['聚合工段', '2', 50, 450, 220, 280],
    ['溶剂精制', '3', 300, 450, 210, 280],
    ['溶剂罐区', '3', 610, 450, 210, 280],
    ['热媒站', '2', 850, 450, 200, 280],
    ['油剂配制间', '1', 1150, 450, 180, 280],
    ['变电所', '1', 1360, 450, 190, 280],
    ['氮气站', '1', 50, 830, 220, 240],
    ['空压站', '1', 300, 830, 210, 240],
    ['循环水站', '0', 610, 830, 440, 240],
    ['卸车台', '2', 1080, 830, 200, 240],
    ['消防水池', '0', 1310, 830, 240, 240],
  ],
}

function drawn([name, level, x, y, width, height]: Building): string {
  const [fill, edge, ink] = colours[level]
  // A name is written downwards if it would need more than the width at 36 units a letter and the
  // building is taller than wide. 黄化岗位 needs 144 of 130 units in a tall box, so it stands upright.
  // 消防气防站 needs 180 of 140, but its box is only 130 high, so it stays level and shrinks to 23.2.
  const upright = width < 36 * name.length && height > width
  const size = upright ? 32 : Math.min(36, (width - 24) / name.length)
  const [middle, centre] = [x + width / 2, y + height / 2]
  const letters = [...name].map((letter, index) => {
    // Letters are spread evenly about the centre, `size + 6` apart. Four letters of 32 units lie
    // 57 and 19 above and below it. As `y` is the baseline, 0.36 of the size is added to bring the
    // letters to the middle.
    const down = centre + (index - (name.length - 1) / 2) * (size + 6) + size * 0.36
    return `<text x="${middle}" y="${down}">${letter}</text>`
  })
  const text = upright
    ? letters.join('')
    : `<text x="${middle}" y="${centre + size * 0.36}">${name}</text>`
  // Later shapes cover earlier ones, so the shifted shadow has to come before the box, and the box
  // before the name.
  return (
    `<rect x="${x + 6}" y="${y + 8}" width="${width}" height="${height}" rx="10" opacity=".18"/>` +
    `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="10" fill="${fill}" stroke="${edge}" stroke-width="4"/>` +
    `<g fill="${ink}" font-size="${size}" text-anchor="middle">${text}</g>`
  )
}

function map({ title, roads, buildings }: Area): string {
  const key = (['3', '2', '1', '0'] as const).map((level, index) => {
    // The four boxes of the key start at 760, 960, 1160 and 1360.
    const x = 760 + index * 200
    return `<rect x="${x}" y="30" width="40" height="30" rx="5" fill="${colours[level][0]}"/><text x="${x + 50}" y="55" font-size="28">${levelNames[level]}</text>`
  })
  // The order is the stacking: ground, roads, buildings, then the title bar. The roads are drawn
  // twice, as a broad grey band and a thin dashed line. Their paths set no fill, which does no
  // harm only while every piece is a single straight line; a bent road would need `fill="none"`.
  return (
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1600 1100" width="1600" height="1100" font-family="sans-serif" font-weight="700">' +
    `<rect width="1600" height="1100" fill="#dcebd8"/><path d="${roads}" stroke="#a9b3bd" stroke-width="46"/><path d="${roads}" stroke="#fff" stroke-width="3" stroke-dasharray="22 16"/>` +
    `${buildings.map(drawn).join('')}` +
    `<rect width="1600" height="90" fill="#fff"/><text x="40" y="60" font-size="44">${title}</text><path d="M650 14l18 58-18-12-18 12z" fill="#1d3557"/><text x="676" y="52" font-size="28">北</text>${key.join('')}</svg>`
  )
}

/** The two maps of the plant; their paths are fixed. */
export const maps = [
  ['four_color_graph/old.jpg', map(oldArea)],
  ['four_color_graph/new.jpg', map(newArea)],
] as const
