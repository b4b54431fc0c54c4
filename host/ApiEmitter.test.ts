/*
 * Two listeners for an unlisted event give one warning; a listed event and Node's own `error` give
 * none.
 */
import { expect, test, vi } from 'vitest'
import { View } from './View'

test('whoever listens for an event that never comes is told once', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const view = new View()
  view.once('bounds-changed', () => {})
  view.on('error', () => {})
  expect(warn).not.toHaveBeenCalled()
  for (let time = 0; time < 2; time += 1) view.once('shaken', () => {})
  expect(warn.mock.calls).toEqual([['This runtime has no event "shaken" of View.']])
})
