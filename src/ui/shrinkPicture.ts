const longestEdge = 1600
const smallEnough = 300_000
/** What every browser shows. An iPhone's own kind is none of them. */
const shownEverywhere = /^image\/(jpeg|png|gif|webp)$/

/** A phone's picture of several MB as a JPEG that a weak network carries, upright as it was taken. */
export async function shrinkPicture(file: File): Promise<File> {
  const isShown = shownEverywhere.test(file.type)
  if (isShown && file.size <= smallEnough) return file
  // Every browser turns an image element upright; not every one a bitmap.
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  try {
    await picture.decode()
    const scale = Math.min(1, longestEdge / Math.max(picture.width, picture.height))
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(picture.width * scale)
    canvas.height = Math.round(picture.height * scale)
    const context = canvas.getContext('2d')!
    context.fillStyle = '#fff'
    context.fillRect(0, 0, canvas.width, canvas.height)
    context.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const small = await new Promise<Blob | null>((resolve) =>
      canvas.toBlob(resolve, 'image/jpeg', 0.85),
    )
    if (!small || (isShown && small.size >= file.size)) return file
    return new File([small], `${file.name.replace(/\.[^.]*$/, '')}.jpg`, { type: 'image/jpeg' })
  } catch {
    return file // a kind of picture that this browser cannot read travels as it is
  } finally {
    URL.revokeObjectURL(picture.src)
  }
}
