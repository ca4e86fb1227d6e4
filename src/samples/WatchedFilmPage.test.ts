/*
 * Mounts the page under faked timers and collects what it emits, so that the rhythm of its reports
 * can be counted without waiting.
 */
import { createApp } from 'vue'
import { expect, it, vi } from 'vitest'
import { pageKey, type OpenPage } from '@/shell/openPages'
import WatchedFilmPage from './WatchedFilmPage.vue'

it('tells how far the film was watched every five seconds and at each pause', () => {
  vi.useFakeTimers()
  const told: unknown[] = []
  const place = document.createElement('div')
  createApp(WatchedFilmPage, { onVideoStudyTime: (time: unknown) => told.push(time) })
    .provide(pageKey, { page: {} } as OpenPage)
    .mount(place)
  const film = place.querySelector('video')!
  film.dispatchEvent(new Event('play'))
  vi.advanceTimersByTime(12_000)
  // Reports fall due at 5 and 10 seconds; the third would come at 15.
  expect(told).toHaveLength(2)
  film.dispatchEvent(new Event('pause'))
  vi.advanceTimersByTime(12_000)
  // The pause adds the third, and 12 more seconds add none.
  expect(told).toEqual(Array(3).fill({ currentTime: 0, duration: 0 }))
})
