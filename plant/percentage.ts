/** A text such as "66.67%". */
export const percentage = (part: number, whole: number) =>
  `${((whole ? part / whole : 0) * 100).toFixed(2)}%`
