/*
 * Decides whether a full-screen window shares the score bar's display. The window comes in system
 * pixels and the displays' bounds in scaled units, so it is converted first, by the platform's own
 * function or else by the scale factors. The display is then the one that holds the window's
 * centre, or failing that the one it overlaps most, and its id is compared with the bar's.
 */
import { centreOf, contains, overlapArea, type Point, type Rectangle } from '../windows/rectangles'

interface DisplayFacts {
  id: number
  bounds: Rectangle
  scaleFactor: number
}

/** What the window system tells of the displays. Each platform has one of the two conversions. */
export interface DisplayFacilities {
  getAllDisplays(): readonly DisplayFacts[]
  screenToDipRect?(window: null, rectangle: Rectangle): Rectangle
  screenToDipPoint?(point: Point): Point
}

interface Place {
  platform: string
  screen: DisplayFacilities
  barDisplayId: () => string
}

/** Whether a full-screen window, in the system's own pixels, lies on the score bar's display. */
export function fullScreenOnBarDisplay(
  window: Rectangle | undefined,
  { platform, screen, barDisplayId }: Place,
): boolean {
  if (!window) return false
  const displays = screen.getAllDisplays()
  // There is nothing to tell apart, so neither the conversion nor the bar's id is needed. An empty
  // list counts as yes too.
  if (displays.length <= 1) return true
  return displayIdOfRect(systemRectToDip(window, platform, screen), displays) === barDisplayId()
}

function displayIdOfRect(window: Rectangle, displays: readonly DisplayFacts[]): string | undefined {
  const centre = centreOf(window)
  let found = displays.find(({ bounds }) => contains(bounds, centre))
  if (!found) {
    const overlaps = displays.map(({ bounds }) => overlapArea(window, bounds))
    // On a tie the display listed first wins. With no overlap at all the result is undefined,
    // which equals no id.
    const most = Math.max(...overlaps)
    if (most > 0) found = displays[overlaps.indexOf(most)]
  }
  return found && String(found.id)
}

function systemRectToDip(window: Rectangle, platform: string, screen: DisplayFacilities): Rectangle {
  try {
    if (platform === 'win32' && screen.screenToDipRect) return screen.screenToDipRect(null, window)
    if (platform === 'linux' && screen.screenToDipPoint) {
      // Only the centre is converted, as this platform's function takes a point. The size of 1
      // merely makes it a rectangle again.
      return { ...screen.screenToDipPoint(centreOf(window)), width: 1, height: 1 }
    }
  } catch {
    // Not every session can convert.
  }
  return dipRectByScaleFactor(window, screen.getAllDisplays())
}

function dipRectByScaleFactor(window: Rectangle, displays: readonly DisplayFacts[]): Rectangle {
  const centre = centreOf(window)
  for (const { bounds, scaleFactor } of displays) {
    // A factor of zero or less counts as 1, which keeps the division below finite.
    const factor = scaleFactor > 0 ? scaleFactor : 1
    // Bounds at 960, 1080 with factor 2 begin at 1920, 2160 in system pixels. A window there is
    // halved back to 960, 1080.
    if (contains(scaled(bounds, factor), centre)) return scaled(window, 1 / factor)
  }
  return window
}

function scaled({ x, y, width, height }: Rectangle, factor: number): Rectangle {
  return { x: x * factor, y: y * factor, width: width * factor, height: height * factor }
}
