/*
 * Opens one stream of each kind and collects the addresses in a list instead of starting a
 * browser. It then checks that a size chosen for the window still reaches the settings.
 */
import { expect, it } from 'vitest'
import { AppSettings } from '../settings/AppSettings'
import { BrowserStreamController } from './BrowserStreamController'

it('opens the pages of streams, and keeps the choices for a window', () => {
  const store = { settings: AppSettings.make() }
  const opened: string[] = []
  const controller = new BrowserStreamController(store, 'https://api.example', (url) => opened.push(url))
  controller.open('m1', { kind: { kind: 'twitch', channel: 'one' }, label: 'Twitch', eligible: true })
  controller.open('m1', { kind: { kind: 'youtube', videoId: 'a-b_c' }, label: 'YouTube', eligible: true })
  controller.setSize('large')
  expect(opened).toEqual(['https://www.twitch.tv/one', 'https://www.youtube.com/watch?v=a-b_c'])
  // `open` only hands the address on, so no match counts as open even after two calls.
  expect([controller.openEventId, store.settings.streamWindowSize]).toEqual([undefined, 'large'])
  expect(controller.playsStreams).toBe(false)
})
