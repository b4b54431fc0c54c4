import { flushSync } from 'react-dom'

type Read = () => void

const listeners = new Set<Read>()
const frameReaders = new Set<Read>()
const painters = new Set<Read>()
let readings = 0
let replaced: (() => number) | undefined
let frameRequest = 0
let lastRead: number | undefined

/** Readers of the frame loop are called this far apart, so that a very fast display costs no more than others. */
const readInterval = 5

/** What every scene of the page reads the time from, in milliseconds. */
export function sceneNow(): number {
  return replaced ? replaced() : performance.now()
}

/** Puts a clock in place of the page's, or gives the page's back. Whoever moves the clock calls `tickSceneClock`. */
export function setSceneClock(clock?: () => number): void {
  replaced = clock
  tickSceneClock()
}

/** Every scene draws itself again now. */
export function tickSceneClock(): void {
  readings += 1
  for (const read of [...listeners]) read()
  paint()
}

export function onSceneTick(read: Read): () => void {
  listeners.add(read)
  return () => {
    listeners.delete(read)
  }
}

/** Calls `read` at the display's frames until it is stopped. The page asks for frames only while somebody reads. */
export function onSceneFrame(read: Read): () => void {
  frameReaders.add(read)
  frameRequest ||= requestAnimationFrame(frame)
  return () => {
    frameReaders.delete(read)
    stopIfUnread()
  }
}

/** Calls `paint` at every reading too, once the views that read the clock have been drawn. */
export function onScenePaint(paint: Read): () => void {
  painters.add(paint)
  frameRequest ||= requestAnimationFrame(frame)
  return () => {
    painters.delete(paint)
    stopIfUnread()
  }
}

/** Tells one reading of the clock from the next. */
export function sceneReading(): number {
  return readings
}

function frame(time: number): void {
  frameRequest = 0
  try {
    if (lastRead === undefined || time - lastRead >= readInterval) {
      lastRead = time
      readings += 1
      // Drawn at once, so that this very frame shows the time that was read.
      flushSync(() => {
        for (const read of [...frameReaders]) read()
      })
      paint()
    }
  } finally {
    if (isRead()) frameRequest ||= requestAnimationFrame(frame)
    else rest()
  }
}

function paint(): void {
  for (const each of [...painters]) each()
}

function isRead(): boolean {
  return frameReaders.size + painters.size > 0
}

function stopIfUnread(): void {
  if (isRead()) return
  cancelAnimationFrame(frameRequest)
  rest()
}

function rest(): void {
  frameRequest = 0
  lastRead = undefined
}
