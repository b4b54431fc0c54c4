import type { XTestExtension } from 'x11'

export type MouseButton = 'left' | 'middle' | 'right'

const numbers: Record<MouseButton, number> = { left: 1, middle: 2, right: 3 }

/** The mouse of a display, moved and pressed as if by hand. */
export class Mouse {
  constructor(private readonly test: XTestExtension) {}

  move(x: number, y: number): void {
    this.test.FakeInput(this.test.MotionNotify, 0, 0, 0, Math.round(x), Math.round(y))
  }

  press(button: MouseButton = 'left'): void {
    this.test.FakeInput(this.test.ButtonPress, numbers[button], 0, 0, 0, 0)
  }

  release(button: MouseButton = 'left'): void {
    this.test.FakeInput(this.test.ButtonRelease, numbers[button], 0, 0, 0, 0)
  }

  click(button: MouseButton = 'left'): void {
    this.press(button)
    this.release(button)
  }

  /** Turns the wheel by so many notches, upwards where there are less than none. */
  turn(notches: number): void {
    const wheel = notches < 0 ? 4 : 5
    for (let notch = 0; notch < Math.abs(notches); notch += 1) {
      this.test.FakeInput(this.test.ButtonPress, wheel, 0, 0, 0, 0)
      this.test.FakeInput(this.test.ButtonRelease, wheel, 0, 0, 0, 0)
    }
  }
}
