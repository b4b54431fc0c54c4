/*
 * Pins which state of Browse wins when several could show.
 */
import { expect, it } from 'vitest'
import { BrowseDisplay } from './BrowseDisplay'

const nothing = {
  remoteText: undefined,
  scope: 'teams',
  hasNicknameHits: false,
  catalogError: undefined,
  layout: undefined,
} as const

// Rows with two signals settle the order: typed text beats nickname hits, those beat a catalogue
// error, and so does a layout that has loaded.
it.each([
  ['playersHint', { scope: 'players' }],
  ['playerResults', { scope: 'players', remoteText: 'saka' }],
  ['serverResults', { remoteText: 'ars', hasNicknameHits: true }],
  ['catalog', { hasNicknameHits: true, catalogError: 'Server error 500' }],
  ['error', { catalogError: 'Server error 500' }],
  ['loading', {}],
  ['noMatch', { layout: { isEmpty: true }, catalogError: 'Server error 500' }],
  ['catalog', { layout: { isEmpty: false } }],
] as const)('Browse shows "%s" for %o', (display, found) => {
  expect(BrowseDisplay.of({ ...nothing, ...found })).toBe(display)
})
