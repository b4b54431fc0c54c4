/*
 * Finds the monitor that the foreground window fills, by calls into user32.dll. Opening the reader
 * binds the functions and struct types once. Each read then collects the window's edges, monitor,
 * styles and class, and leaves the decision to a rule that makes no system calls. No foreground
 * window, or a failed query for its edges or monitor, ends the read with undefined.
 */
import type { ForeignFunctions } from '../system/foreignFunctions'
import type { Rectangle } from '../windows/rectangles'
import type { FullScreenReader } from './FullScreenProbe'

/** As the system has it: the right and bottom edges lie outside. */
interface Edges {
  left: number
  top: number
  right: number
  bottom: number
}

interface ForegroundWindowFacts {
  windowRect: Edges
  monitorRect: Edges
  style: number
  exStyle: number
  className: string
  isShellWindow: boolean
}

const GWL_STYLE = -16
const GWL_EXSTYLE = -20
/**
 * Gives the closest monitor even for a window that touches none.
 */
const MONITOR_DEFAULTTONEAREST = 2
/**
 * Counted in 16-bit units, which is also how GetClassNameW takes the size of its buffer.
 */
const classNameUnits = 256

/** A dialog frame or a sizing frame, which a maximised window keeps. */
const framed = 0x00440000
/** A raised edge, or a tool window. */
const edgedOrTool = 0x00000180
/** What the desktop itself draws over a whole screen. */
const desktopClasses: ReadonlySet<string> = new Set([
  // Its wallpaper and icons.
  'Progman',
  'WorkerW',
  // Alt+Tab, Task View and the snap layouts.
  'XamlExplorerHostIslandWindow',
  'MultitaskingViewFrame',
  'ForegroundStaging',
])

/** The monitor that the foreground window fills, if it does. */
export function windowsFullScreenRect(facts: ForegroundWindowFacts): Rectangle | undefined {
  const { windowRect, monitorRect, style, exStyle, className, isShellWindow } = facts
  if (isShellWindow || desktopClasses.has(className)) return undefined
  // One bit of either mask is enough to rule a window out.
  if ((style & framed) !== 0 || (exStyle & edgedOrTool) !== 0) return undefined
  const { left, top, right, bottom } = monitorRect
  // Overhang is fine: edges from -1928 to 8 cover a monitor from -1920 to 0. One pixel short on
  // any side is not.
  const isCovered =
    windowRect.left <= left &&
    windowRect.top <= top &&
    windowRect.right >= right &&
    windowRect.bottom >= bottom
  // Turning down an empty or inverted monitor keeps the width and height below above zero.
  if (right <= left || bottom <= top || !isCovered) return undefined
  // The monitor's edges are used, not the window's, so an overhang doesn't show in the result.
  return { x: left, y: top, width: right - left, height: bottom - top }
}

export function openWindowsReader(native: ForeignFunctions): FullScreenReader {
  const user32 = native.load('user32.dll')
  const handle = native.pointer('void')
  const rect = native.struct({ left: 'int32', top: 'int32', right: 'int32', bottom: 'int32' })
  // The order and types must match the system's MONITORINFO, since both the offsets and the size
  // come from them.
  const monitorInfo = native.struct({ cbSize: 'uint32', rcMonitor: rect, rcWork: rect, dwFlags: 'uint32' })
  const getForegroundWindow = user32.func('GetForegroundWindow', handle, [])
  const getShellWindow = user32.func('GetShellWindow', handle, [])
  const getWindowRect = user32.func('GetWindowRect', 'int32', [handle, native.out(native.pointer(rect))])
  const monitorFromWindow = user32.func('MonitorFromWindow', handle, [handle, 'uint32'])
  // Passed in both directions: the call reads cbSize from the struct and writes the rest into it.
  const getMonitorInfo = user32.func('GetMonitorInfoW', 'int32', [
    handle,
    native.inout(native.pointer(monitorInfo)),
  ])
  const getWindowLong = user32.func('GetWindowLongW', 'int32', [handle, 'int32'])
  const getClassName = user32.func('GetClassNameW', 'int32', [
    handle,
    native.out(native.pointer('uint16')),
    'int32',
  ])

  const classNameOf = (window: unknown) => {
    const units = new Uint16Array(classNameUnits)
    // Keeps the count within the buffer: a failed call's 0 gives an empty name, which is in no
    // list of classes.
    const length = Math.min(Math.max(0, getClassName(window, units, classNameUnits)), classNameUnits)
    return String.fromCharCode(...units.subarray(0, length))
  }

  return {
    read() {
      const window = getForegroundWindow()
      if (!window) return undefined
      const windowRect = {} as Edges
      if (!getWindowRect(window, windowRect)) return undefined
      const monitor = monitorFromWindow(window, MONITOR_DEFAULTTONEAREST)
      if (!monitor) return undefined
      // GetMonitorInfoW fails unless the struct's size is set beforehand.
      const info = { cbSize: monitorInfo.size } as { cbSize: number; rcMonitor: Edges }
      if (!getMonitorInfo(monitor, info)) return undefined
      return windowsFullScreenRect({
        windowRect,
        monitorRect: info.rcMonitor,
        style: getWindowLong(window, GWL_STYLE),
        exStyle: getWindowLong(window, GWL_EXSTYLE),
        className: classNameOf(window),
        isShellWindow: window === getShellWindow(),
      })
    },
  }
}
