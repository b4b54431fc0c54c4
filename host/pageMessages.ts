// What the script in a page and the main process tell each other.

export interface BridgeOptions {
  /** The one function through which the page reaches the main process. */
  binding: string
  /** Whether frames inside the page get the preload script too. */
  inFrames: boolean
}

export type FromPage =
  | ['hello']
  | ['send', channel: string, values: unknown[]]
  | ['invoke', call: number, channel: string, values: unknown[]]
  | ['title', title: string]
  | ['key', input: KeyInput]
  | ['zoom', direction: 'in' | 'out']
  | ['drag', phase: DragPhase, x: number, y: number]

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
