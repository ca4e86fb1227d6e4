/**
 * Makes the cover pictures as SVG texts: white outlines with yellow accents on a diagonal
 * gradient. The keys of the drawings also form the type of subjects and the file names, so a
 * material's cover and the stored file get their path from the same function.
 */
const ink =
  'fill="none" stroke="#fff" stroke-width="10" stroke-linecap="round" stroke-linejoin="round"'

/**
 * Coordinates belong to the 320 by 240 viewBox set below, with x = 160 as the middle.
 */
const drawings = {
  tank: `<rect x="112" y="62" width="96" height="112" rx="14" ${ink}/><ellipse cx="160" cy="116" rx="20" ry="24" fill="#ffd23e"/>`,
  fire: `<path d="M162 56c8 32 44 42 44 82a46 46 0 0 1-92 0c0-22 12-32 20-48 6 12 12 16 18 18 6-18 2-34 10-52z" ${ink}/><path d="M162 128c4 14 16 18 16 32a17 17 0 0 1-34 0c0-14 14-18 18-32z" fill="#ffd23e"/>`,
  drop: `<path d="M160 56c20 34 42 56 42 82a42 42 0 0 1-84 0c0-26 22-48 42-82z" ${ink}/><path d="M160 104v34M160 158v1" stroke="#ffd23e" stroke-width="13" stroke-linecap="round"/>`,
  mask: `<path d="M112 76q48-30 96 0v40q0 30-26 40h-44q-26-10-26-40z" ${ink}/><circle cx="160" cy="158" r="20" fill="#ffd23e"/>`,
  height: `<path d="M130 56V182M190 56V182M130 84h60M130 118h60M130 152h60" ${ink}/><circle cx="160" cy="101" r="13" fill="#ffd23e"/>`,
  bolt: `<circle cx="160" cy="118" r="62" ${ink}/><path d="M168 76l-32 48h22l-8 38 34-50h-24z" fill="#ffd23e"/>`,
  gear: `<circle cx="160" cy="118" r="40" ${ink}/><path d="M160 56v16M160 164v16M98 118h16M206 118h16M116 74l12 12M192 150l12 12M204 74l-12 12M128 150l-12 12" ${ink}/><circle cx="160" cy="118" r="13" fill="#ffd23e"/>`,
}

/** One a drawing, in their order. */
const hues = [205, 12, 28, 168, 250, 40, 190]

export type Subject = keyof typeof drawings

export const coverPath = (subject: Subject) => `training/covers/${subject}.svg`

export const drawnCovers = () =>
  Object.entries(drawings).map(([subject, drawing], index): [path: string, svg: string] => {
    // Paired by position: the third drawing, drop, gets 28. A drawing put in the middle needs its
    // hue at the same place, or all later covers change colour.
    const hue = hues[index]
    return [
      coverPath(subject as Subject),
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 240"><linearGradient id="a" x2="1" y2="1"><stop stop-color="hsl(${hue} 70% 52%)"/><stop offset="1" stop-color="hsl(${hue} 75% 32%)"/></linearGradient><path fill="url(#a)" d="M0 0h320v240H0z"/>${drawing}</svg>`,
    ]
  })
