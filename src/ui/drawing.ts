/** The address of one of the app's own drawings. */
export const drawing = (name: string) => `static/imghh/${name}.svg`
