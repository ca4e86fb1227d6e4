import '@/ui/theme.css'
import './viewer.css'
import { createApp } from 'vue'
import { noData } from '@/ui/shown'
import { getQuery, webAddress } from '../address'
import FilmPlayer from '../FilmPlayer.vue'
import PdfDocument from '../PdfDocument.vue'
import SlideDeck from '../SlideDeck.vue'

const views = {
  film: { component: FilmPlayer, file: 'url' },
  pdf: { component: PdfDocument, file: 'file' },
  slides: { component: SlideDeck, file: 'file' },
}

/** Shows the file that the page's address names, in the way that the page's element asks for. */
const place = document.querySelector<HTMLElement>('[data-view]')!
const { component, file } = views[place.dataset.view as keyof typeof views]
const src = webAddress(getQuery(file))
if (src) createApp(component, { src, poster: webAddress(getQuery('imgurl')) }).mount(place)
else place.textContent = noData
