/** A paper that no picture can show, told by how its name ends; a whole address may go on after it. */
export const isDocument = (file: string) =>
  /\.(pdf|ofd|docx?|xlsx?|pptx?|wps|et|dps|zip|rar|7z)([?#]|$)/i.test(file)
