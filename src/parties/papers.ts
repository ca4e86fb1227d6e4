/** A paper that no picture can show, told by how its name ends. */
export const isDocument = (file: string) => /\.(pdf|docx?|xlsx?|pptx?)$/i.test(file)
