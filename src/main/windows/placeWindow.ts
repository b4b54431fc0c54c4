import type { BaseWindow } from 'electron'
import type { Size } from '../../shared/barSizes'
import type { Rectangle } from './rectangles'

/**
 * Gives a window its bounds. Windows scales one twice that comes to a display with another scale, and gets its size
 * right when it is asked again.
 */
export function placeWindow(window: Pick<BaseWindow, 'getBounds' | 'setBounds'>, bounds: Rectangle): void {
  window.setBounds(bounds)
  if (!hasSize(window.getBounds(), bounds)) window.setBounds(bounds)
}

/**
 * Whether a window has the size it was asked for. Windows rounds sizes outwards from where the window lies among the
 * pixels of all displays, when it takes them and when it reports them, so that one may come back larger by that.
 */
export function hasSize(reported: Size, asked: Size): boolean {
  const isAsked = (length: number, wanted: number) => length >= wanted && length <= wanted + 2
  return isAsked(reported.width, asked.width) && isAsked(reported.height, asked.height)
}
