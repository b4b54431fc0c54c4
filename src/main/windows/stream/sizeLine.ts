import type { BaseWindow } from 'electron'
import type { Rectangle } from '../rectangles'

/** For the log: what a window was asked for and what the desktop made of it. */
export function sizeLine(
  window: BaseWindow,
  asked: Rectangle,
  stage: string,
  platform: NodeJS.Platform,
): string {
  const { x, y, ...held } = window.getBounds()
  const [width = 0, height = 0] = window.getContentSize()
  const normal = platform === 'win32' ? `, normal ${size(window.getNormalBounds())}` : ''
  return `The stream window asked for ${size(asked)} and holds ${size(held)} at ${x}, ${y} (content ${size({ width, height })}${normal}) ${stage}.`
}

const size = ({ width, height }: { width: number; height: number }) => `${width} by ${height}`
