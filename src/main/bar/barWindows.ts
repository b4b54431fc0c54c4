import type { BrowserWindow } from 'electron'
import { BarPageWindow, type BarPageWindowOptions } from './BarPageWindow'

/** The code of a load that another one replaced. */
const ERR_ABORTED = -3

interface BarOptions extends BarPageWindowOptions {
  /** Ctrl and the wheel over the bar: "in" or "out". */
  onZoom: (direction: string) => void
  onPageLost: () => void
  onClosed: () => void
}

/** The bar itself, which takes every click. */
export function openBarWindow(options: BarOptions): BarPageWindow {
  const bar = new BarPageWindow(options, {
    view: 'bar',
    // The gesture is told instead.
    zoomMode: 'manual',
    window: { movable: true, title: 'Tallyfin score bar' },
  })
  const { window } = bar
  window.webContents.on(
    'zoom-changed',
    bar.whileHere((_event, direction) => options.onZoom(direction)),
  )
  window.webContents.on('render-process-gone', bar.whileHere(options.onPageLost))
  window.on('closed', bar.whileHere(options.onClosed))
  return bar
}

interface SceneOptions extends BarPageWindowOptions {
  bar: BrowserWindow
  /** The page sends it back with its word that it listens. */
  generation: number
  /** The window or its page can't be used any more. */
  onLost: (reason: string) => void
}

/** The window over the bar in which scenes play. Every click goes through it. */
export function openSceneWindow(options: SceneOptions): BarPageWindow {
  const { bar, generation, onLost } = options
  const scene = new BarPageWindow(options, {
    view: 'scene',
    query: { generation: String(generation) },
    zoomMode: 'disabled',
    window: { parent: bar, movable: false, title: 'Tallyfin score bar scene' },
  })
  const { window } = scene
  scene.ignoreMouse()
  const lost = scene.whileHere(onLost)
  window.on('closed', () => lost('its window closed'))
  window.on('unresponsive', () => lost('its page stopped responding'))
  window.webContents.on('render-process-gone', (_event, { reason }) =>
    lost(`its page process is gone: ${reason}`),
  )
  window.webContents.on('did-fail-load', (_event, code, description, _url, isMainFrame) => {
    if (isMainFrame && code !== ERR_ABORTED) lost(`its page failed to load: ${code} ${description}`)
  })
  return scene
}
