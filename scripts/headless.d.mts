/*
 * Types the way from a source folder to a page in a windowless browser: the file from bundlePage
 * goes to open, and the caller ends with close and remove.
 */
import type { Plugin } from 'vite'
import type { Chromium } from '../host/browser/Chromium'

export function bundlePage(folder: string, plugins?: Plugin[]): Promise<{ file: string; remove(): void }>

export function startBrowser(browser: typeof Chromium): {
  open(file: string, options: PageOptions): Promise<HeadlessPage>
  close(): Promise<void>
}

interface PageOptions {
  width: number
  height: number
  /**
   * Device pixels per CSS pixel, 1 if left out.
   */
  scale?: number
  /** "?view=gallery" */
  query?: string
  /** What its media queries find, as in `{ 'forced-colors': 'active' }`. */
  media?: Record<string, string>
}

export interface HeadlessPage {
  call<Result>(name: string, ...args: unknown[]): Promise<Result>
  work(name: string): Promise<number>
  force(selector: string, states: string[]): Promise<void>
  /**
   * Without a part, the picture starts at the page's top left.
   */
  picture(height: number, part?: { x: number; y: number; width: number }): Promise<Buffer>
}
