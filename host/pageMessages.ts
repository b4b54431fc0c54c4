// What the script in a page and the main process tell each other.

export interface BridgeOptions {
  /** The one function through which the page reaches the main process. */
  binding: string
  /** Whether frames inside the page get the preload script too. */
  inFrames: boolean
  /** Names the events that join the worlds of a document; the page's code must not know it. */
  secret: string
}

export type FromPage =
  | IpcFromPage
  | ['hello']
  | ['title', title: string]
  | ['key', input: KeyInput]
  | ['zoom', direction: 'in' | 'out']
  | ['drag', phase: DragPhase, x: number, y: number]
  | ['fullScreen', isFull: boolean]
  | ['close']
  | ['preloadError', error: Error]

export type IpcFromPage =
  ['send', channel: string, values: unknown[]] | ['invoke', call: number, channel: string, values: unknown[]]

export type ToPage =
  ['message', channel: string, values: unknown[]] | ['reply', call: number, answered: boolean, value: unknown]

export interface KeyInput {
  type: 'keyDown'
  key: string
  code: string
  control: boolean
  shift: boolean
  alt: boolean
  meta: boolean
  isAutoRepeat: boolean
}

export type DragPhase = 'start' | 'move' | 'double'
