import './dark.css'
import { getQuery, webAddress } from '../address'

const video = document.querySelector('video')!
const address = webAddress(getQuery('url'))
if (address) {
  video.querySelector('source')!.src = address
  video.load()
  video.play().catch(() => {
    // Before the first tap browsers start only silent films.
    video.muted = true
    void video.play().catch(() => {})
  })
}

/** On a screen that is taller than wide the whole page lies on its side, for good. */
function turnPage() {
  const { clientWidth, clientHeight } = document.documentElement
  const { style } = document.body
  const upright = clientWidth < clientHeight
  style.width = `${upright ? clientHeight : clientWidth}px`
  style.height = `${upright ? clientWidth : clientHeight}px`
  if (!upright) return
  style.transform = 'rotate(90deg)'
  style.transformOrigin = `${clientWidth / 2}px ${clientWidth / 2}px`
}

if (video.dataset.turned !== undefined) turnPage()
