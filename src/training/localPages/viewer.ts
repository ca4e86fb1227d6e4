import '@/ui/theme.css'
import './viewer.css'
import { createApp } from 'vue'
import { noData } from '@/ui/shown'
import { getQuery, webAddress } from '../address'
import FilmPlayer from '../FilmPlayer.vue'
import PagedDocument from '../PagedDocument.vue'

/** Shows the file that the page's address names, in the way that the page's element asks for. */
const place = document.querySelector<HTMLElement>('[data-view]')!
const kind = place.dataset.view as 'film' | 'pdf' | 'slides'
const src = webAddress(getQuery(kind === 'film' ? 'url' : 'file'))
const [component, more] =
  kind === 'film'
    ? [FilmPlayer, { poster: webAddress(getQuery('imgurl')) }]
    : [PagedDocument, { kind }]
if (src) createApp(component, { src, ...more }).mount(place)
else place.textContent = noData
