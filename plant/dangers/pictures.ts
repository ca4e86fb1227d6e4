/**
 * Drawn "photos" of the plant, each before and after the danger was mended.
 * A wall and a floor (from y = 340) are behind every scene of 640 × 480.
 */
type Scene = (mended: boolean) => string

/**
 * Strokes one path three times. The dark stroke is 8 wider and shows as an outline of 4 on each
 * side; the white one is a highlight a fifth as wide, moved up by a fifth. At width 56 that makes
 * 64, 56 and 11.2. The move is vertical, so on an upright pipe the highlight stays in the middle.
 */
const pipe = (d: string, width = 56, colour = '#8fa3b8') =>
  `<path d="${d}" fill="none" stroke="#4b5d70" stroke-width="${width + 8}"/>` +
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}"/>` +
  `<path d="${d}" fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="${width / 5}" transform="translate(0 ${-width / 5})"/>`

/**
 * Everything is drawn from the origin and moved into place as a group. The seam lies at 30% of the
 * height: a box of 150 by 130 has it at 39, with a short line at 75 from the top edge down to it.
 */
const box = (x: number, y: number, width: number, height: number, colour = '#c98b4d') =>
  `<g transform="translate(${x} ${y})"><rect width="${width}" height="${height}" rx="4" fill="${colour}" stroke="#7a4d22" stroke-width="4"/>` +
  `<path d="M0 ${height * 0.3}H${width}M${width / 2} 0V${height * 0.3}" stroke="#7a4d22" stroke-width="4" opacity=".5"/></g>`

/**
 * Only the place along the wall and the colour vary. The drum reaches from y = 190 to 370, past
 * the floor line at 340, so it stands on the floor.
 */
const drum = (x: number, colour: string) =>
  `<g transform="translate(${x} 190)"><rect width="110" height="180" rx="12" fill="${colour}" stroke="#24364a" stroke-width="5"/>` +
  `<path d="M0 58H110M0 122H110" stroke="#24364a" stroke-width="6" opacity=".55"/><path d="M55 70l24 42H31z" fill="#ffd23e" stroke="#24364a" stroke-width="4"/></g>`

/**
 * The turn is about (34, 220), the middle of the foot, so a tilted cylinder keeps its footing at y
 * = 370. The valve is drawn first and the body covers its lower end.
 */
const cylinder = (x: number, turn = 0, colour = '#3c8dd0') =>
  `<g transform="translate(${x} 150) rotate(${turn} 34 220)"><rect x="22" y="-26" width="24" height="30" rx="4" fill="#b08d3e"/>` +
  `<rect width="68" height="220" rx="30" fill="${colour}" stroke="#1f3a55" stroke-width="5"/><path d="M14 40V190" stroke="#fff" stroke-width="7" opacity=".4"/></g>`

const rail = (from: number, to: number) => {
  const posts = []
  // Posts stand every 80 units, both ends included: 0 to 160 gives posts at 0, 80 and 160. A span
  // that is no multiple of 80 would end without a post.
  for (let x = from; x <= to; x += 80) posts.push(`M${x} 150V330`)
  return `<path d="M${from} 154H${to}M${from} 236H${to}${posts.join('')}" stroke="#f2b90c" stroke-width="13" stroke-linecap="round"/>`
}

/**
 * Each scene returns a fragment without its own `svg` element; `drawnPhotos` adds that and the
 * background. SVG paints in order, so what is appended later lies in front. The keys become part
 * of the file paths.
 */
const scenes = {
  // The puddle comes first, so that the pipe lies over it. The flanges end at x = 316 and begin
  // again at 324, and the strip of 8 between them is the gasket, green once mended.
  leak: (mended) =>
    (mended
      ? ''
      : '<ellipse cx="330" cy="404" rx="190" ry="38" fill="#3a2c17" opacity=".85"/><ellipse cx="290" cy="396" rx="80" ry="11" fill="#a98743" opacity=".6"/>') +
    pipe('M-20 200H660') +
    `<rect x="290" y="150" width="26" height="100" rx="5" fill="#5d7186"/><rect x="324" y="150" width="26" height="100" rx="5" fill="#5d7186"/>` +
    `<rect x="316" y="152" width="8" height="96" fill="${mended ? '#2aa866' : '#2b2016'}"/>` +
    (mended
      ? ''
      : '<path d="M320 250q-22 44 0 62q24-18 0-62M322 330q-14 30 0 42q16-12 0-42" fill="#3a2c17"/>'),

  exit: (mended) =>
    '<rect x="220" y="90" width="200" height="256" fill="#e9eef2" stroke="#5c6c7b" stroke-width="10"/><path d="M320 90V346" stroke="#5c6c7b" stroke-width="6"/><path d="M232 220H308M332 220H408" stroke="#c23b30" stroke-width="12"/>' +
    '<rect x="240" y="34" width="160" height="42" rx="6" fill="#13935a"/><text x="320" y="65" fill="#fff" font-size="28" font-weight="700" text-anchor="middle" font-family="sans-serif">安全出口</text>' +
    (mended
      ? '<path d="M210 352H430L500 480H140z" fill="none" stroke="#f2c10c" stroke-width="10"/>'
      : box(170, 270, 150, 130) +
        box(300, 300, 160, 120, '#b97a3f') +
        box(215, 165, 120, 108, '#d79d5e')),

  // The cabinet's lower edge is at 70 + 250 = 320, where both the loose wires and the mended
  // conduit begin.
  wire: (mended) =>
    '<rect x="210" y="70" width="220" height="250" rx="10" fill="#b9c4ce" stroke="#56646f" stroke-width="8"/><rect x="240" y="100" width="160" height="90" rx="6" fill="#eef2f5"/><path d="M320 112l22 38h-44z" fill="#ffd23e" stroke="#333" stroke-width="4"/>' +
    (mended
      ? pipe('M320 320V430H660', 26, '#4b5b68')
      : '<path d="M290 320C280 400 380 380 360 440S560 400 660 440" fill="none" stroke="#c7372b" stroke-width="12"/><path d="M330 320C350 390 250 400 300 450S500 470 660 460" fill="none" stroke="#2166b0" stroke-width="12"/><path d="M352 408l22 30" stroke="#f0a35c" stroke-width="12"/><path d="M372 380l-12 24h20l-14 28" fill="none" stroke="#ffd400" stroke-width="6"/>'),

  // The guard spans x = 246 to 406 and is drawn after the shaft, which runs from 240 to 410, so it
  // hides nearly all of it. Without the guard, a red arrow shows the turning.
  coupling: (mended) =>
    '<rect x="40" y="180" width="200" height="150" rx="18" fill="#2f7d5b" stroke="#174634" stroke-width="7"/><path d="M70 190V320M100 190V320M130 190V320M160 190V320M190 190V320" stroke="#174634" stroke-width="5"/><circle cx="500" cy="250" r="92" fill="#4d7ea8" stroke="#244660" stroke-width="8"/><circle cx="500" cy="250" r="36" fill="#9fc0da"/><path d="M30 346H610" stroke="#505c66" stroke-width="24"/>' +
    '<path d="M240 254H410" stroke="#c5ccd2" stroke-width="30"/><rect x="300" y="206" width="46" height="96" rx="6" fill="#7b8791"/>' +
    (mended
      ? '<rect x="246" y="190" width="160" height="132" rx="20" fill="#f6c21c" stroke="#8a6a00" stroke-width="6"/><path d="M270 220H382M270 246H382M270 272H382" stroke="#8a6a00" stroke-width="6"/>'
      : '<path d="M280 190a62 40 0 0 1 90 0" fill="none" stroke="#d0392b" stroke-width="9"/><path d="M378 170v28h-28" fill="none" stroke="#d0392b" stroke-width="9"/>'),

  // Before mending, the railing stops at 160 and starts again at 480; the dashed line marks the
  // gap. The posts end at y = 330, on top of the platform.
  platform: (mended) =>
    '<rect y="330" width="640" height="26" fill="#6d7c89"/><path d="M0 356H640" stroke="#424e58" stroke-width="8" stroke-dasharray="26 12"/><rect y="364" width="640" height="116" fill="#33414d"/>' +
    (mended
      ? rail(0, 640)
      : rail(0, 160) +
        rail(480, 640) +
        '<path d="M160 200Q320 250 480 200" fill="none" stroke="#d0392b" stroke-width="6" stroke-dasharray="18 12"/>'),

  // Only the needle's tip and the cracks change. From the centre (320, 200) the tip points left to
  // the green arc when mended, and right to the red one before.
  gauge: (mended) =>
    pipe('M320 330V480', 44) +
    '<circle cx="320" cy="200" r="140" fill="#3a4753"/><circle cx="320" cy="200" r="118" fill="#fbfcfd"/><path d="M240 270A108 108 0 0 1 250 118" fill="none" stroke="#2aa866" stroke-width="16"/><path d="M390 118A108 108 0 0 1 400 270" fill="none" stroke="#d0392b" stroke-width="16"/>' +
    `<path d="M320 200L${mended ? '262 138' : '408 214'}" stroke="#1d2730" stroke-width="10" stroke-linecap="round"/><circle cx="320" cy="200" r="14" fill="#1d2730"/><text x="320" y="285" font-size="26" text-anchor="middle" font-family="sans-serif" fill="#1d2730">MPa</text>` +
    (mended
      ? ''
      : '<path d="M250 110l54 70-22 30 60 96M304 180l58-26 32 24" fill="none" stroke="#5b6b78" stroke-width="4"/>'),

  // Mended, three upright cylinders stand 100 apart behind a chain. Before, the second leans by 12
  // degrees and the third, at 78, lies almost flat.
  cylinders: (mended) =>
    mended
      ? cylinder(170) +
        cylinder(270) +
        cylinder(370, 0, '#d8dde2') +
        '<path d="M130 232Q320 262 480 232" fill="none" stroke="#5c6670" stroke-width="9" stroke-dasharray="16 6"/><path d="M130 120V372M480 120V372" stroke="#f2b90c" stroke-width="14"/>'
      : cylinder(150) + cylinder(250, 12) + cylinder(430, 78, '#d8dde2'),

  extinguisher: (mended) =>
    '<rect x="200" y="90" width="240" height="250" rx="8" fill="#c92f25" stroke="#7c1711" stroke-width="8"/><rect x="222" y="140" width="196" height="180" fill="#f3e9e8"/><text x="320" y="126" fill="#fff" font-size="28" font-weight="700" text-anchor="middle" font-family="sans-serif">灭火器</text>' +
    (mended
      ? '<g fill="#d92d20" stroke="#7c1711" stroke-width="5"><rect x="246" y="190" width="62" height="124" rx="20"/><rect x="332" y="190" width="62" height="124" rx="20"/></g><path d="M277 190v-22h26M363 190v-22h26" fill="none" stroke="#222" stroke-width="9"/>'
      : '<path d="M250 306h60M340 306h52" stroke="#b9a5a3" stroke-width="8"/><path d="M236 312l24-40 12 18 20-34" fill="none" stroke="#a39492" stroke-width="3"/>'),

  // Both stages use the same outline, so the cover fits the opening exactly.
  pit: (mended) =>
    mended
      ? '<path d="M170 372H470L520 456H120z" fill="#8b98a3" stroke="#4c5863" stroke-width="8"/><path d="M200 388H440M184 412H456M160 436H480" stroke="#4c5863" stroke-width="6" stroke-dasharray="22 10"/>'
      : '<path d="M170 372H470L520 456H120z" fill="#10161b" stroke="#4c5863" stroke-width="8"/><path d="M200 380l-24 66M230 380l-14 66M184 412h38M178 432h38" stroke="#76838e" stroke-width="6"/><path d="M60 300l40 130M96 300L56 430" stroke="#f2b90c" stroke-width="10"/>',

  rust: (mended) =>
    `<rect x="150" y="60" width="340" height="310" rx="26" fill="${mended ? '#9fb7c9' : '#a7b0b6'}" stroke="#44535f" stroke-width="8"/><path d="M150 130H490M150 300H490" stroke="#44535f" stroke-width="6" opacity=".6"/><path d="M190 370v40M450 370v40" stroke="#44535f" stroke-width="18"/>` +
    (mended
      ? '<path d="M186 84V350" stroke="#fff" stroke-width="12" opacity=".5"/>'
      : '<path d="M240 140q60-24 110 10t88 66q-6 66-70 54t-94 10q-70-40-34-140" fill="#9a4c1c"/><path d="M276 170q40-12 66 16t44 40q-18 30-50 18t-56-8q-26-26-4-66" fill="#5f2b0d"/><path d="M290 270v60M350 262v84" stroke="#9a4c1c" stroke-width="8"/>'),

  // The boxes are added last and so block the way in front of the basin; mending simply leaves
  // them out.
  eyewash: (mended) =>
    '<path d="M320 190V400" stroke="#2aa866" stroke-width="24"/><path d="M240 180H400L376 226H264z" fill="#2aa866" stroke="#12603a" stroke-width="6"/><path d="M290 176q-14-50 20-60M350 176q14-50-20-60" fill="none" stroke="#79bfe8" stroke-width="8"/><rect x="270" y="20" width="100" height="80" rx="8" fill="#13935a"/><path d="M320 34v52M294 60h52" stroke="#fff" stroke-width="14"/>' +
    (mended ? '' : box(120, 260, 170, 150) + box(330, 286, 180, 130, '#b97a3f')),

  // The spill is painted before the drums and the yellow tray after them. The tray starts at y =
  // 350, so it hides the lowest 20 units of each drum.
  drums: (mended) =>
    (mended
      ? ''
      : '<path d="M120 404q60-44 190-26t230 24q-20 50-170 48T120 404" fill="#6fae3d" opacity=".85"/>') +
    drum(150, '#3978ad') +
    drum(270, '#3978ad') +
    drum(390, mended ? '#3978ad' : '#b14a35') +
    (mended
      ? '<path d="M110 350H540L520 420H130z" fill="#f2c10c" stroke="#8a6a00" stroke-width="6"/>'
      : ''),
} satisfies Record<string, Scene>

/**
 * Follows from the keys above, because `satisfies` checks the scenes without widening their names
 * to `string`. A new scene needs nothing more than its entry.
 */
export type SceneName = keyof typeof scenes
const sceneNames = Object.keys(scenes) as SceneName[]

/** A wide view and, as the second and third "photo", two closer ones. */
const views = ['0 0 640 480', '110 70 420 315', '150 200 360 270']

export type Stage = 'before' | 'after'

/**
 * `view` counts from 0 but the file number from 1: the first view of `leak` is
 * "leak-before-1.svg". Whoever refers to a photo should build its path here, so that it matches
 * what is stored.
 */
export const photoPath = (scene: SceneName, stage: Stage, view: number) =>
  `upload/practice/${scene}-${stage}-${view + 1}.svg`

/**
 * Yields 72 pairs, from 12 scenes, two stages and three views, each made only when the caller asks
 * for it.
 */
export function* drawnPhotos(): Iterable<[path: string, svg: string]> {
  for (const scene of sceneNames) {
    for (const stage of ['before', 'after'] as const) {
      // One drawing serves all three views, which differ in their `viewBox` alone. Each box has
      // the 4:3 shape of the 960 × 720 picture; another shape would leave empty margins.
      const drawing = scenes[scene](stage === 'after')
      for (const [view, viewBox] of views.entries())
        yield [
          photoPath(scene, stage, view),
          `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox}" width="960" height="720">` +
            '<defs><linearGradient id="wall" x2="0" y2="1"><stop stop-color="#dfe6ea"/><stop offset="1" stop-color="#bccad3"/></linearGradient></defs>' +
            '<rect width="640" height="480" fill="url(#wall)"/><path d="M0 110H640M0 230H640M160 0V340M400 0V340" stroke="#fff" stroke-width="3" opacity=".5"/>' +
            `<rect y="340" width="640" height="140" fill="#93a0a8"/><path d="M0 342H640" stroke="#6c7982" stroke-width="5"/>${drawing}</svg>`,
        ]
    }
  }
}

export const signaturePath = (username: string) => `upload/practice/signature-${username}.svg`

/**
 * The spread counts whole characters, not UTF-16 units, so a rare character outside the basic
 * plane still counts once. Two characters give a width of 80 + 140 = 220, three give 290. The
 * height of 240 shows the 120 units at double size.
 */
export const drawnSignature = (name: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${80 + [...name].length * 70} 120" height="240">` +
  '<rect width="100%" height="100%" fill="#fff"/>' +
  `<text x="34" y="86" font-size="66" font-family="STXingkai,KaiTi,STKaiti,cursive" transform="skewX(-10) rotate(-3)">${name}</text></svg>`
