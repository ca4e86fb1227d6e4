/**
 * One picture from the camera or the album; nothing when the user changes his mind. With `camera`,
 * a phone opens the camera at once.
 */
export function pickImage({ camera = false } = {}): Promise<File | undefined> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = 'image/*'
    if (camera) input.capture = 'environment'
    input.style.display = 'none'
    const finish = (file?: File) => {
      input.remove()
      resolve(file)
    }
    input.addEventListener('change', () => finish(input.files?.[0]))
    input.addEventListener('cancel', () => finish())
    document.body.append(input)
    input.click()
  })
}
