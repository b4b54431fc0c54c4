import { act } from '@testing-library/react'
import { onTestFinished, vi } from 'vitest'
import { setSceneClock } from '../kit/time/sceneTime'

/** The page's clock and the frames of its display, turned by hand until the test ends. */
export class SceneHandClock {
  private readonly requests = new Map<number, FrameRequestCallback>()
  private handles = 0

  constructor(public now = 0) {
    vi.stubGlobal('requestAnimationFrame', (callback: FrameRequestCallback) => {
      this.requests.set(++this.handles, callback)
      return this.handles
    })
    vi.stubGlobal('cancelAnimationFrame', (handle: number) => this.requests.delete(handle))
    const clock = vi.spyOn(performance, 'now').mockImplementation(() => this.now)
    onTestFinished(() => {
      clock.mockRestore()
      vi.unstubAllGlobals()
      setSceneClock()
    })
  }

  /** How many frames the page waits for. */
  get waiting(): number {
    return this.requests.size
  }

  /** The display draws its next frame, that many milliseconds on. */
  frame(after = 16): void {
    this.now += after
    const callbacks = [...this.requests.values()]
    this.requests.clear()
    act(() => {
      for (const callback of callbacks) callback(this.now)
    })
  }
}
