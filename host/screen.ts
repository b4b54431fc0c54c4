/*
 * Keeps the monitor layout and the pointer position in memory, so that the getters answer at once
 * without asking the X server. begin reads both, then watches the root window and the pointer and
 * reads again when something changes. Each new layout goes through take, which compares it with
 * the one before and emits the differences. The getters for a single display need a layout to have
 * been taken first.
 */
import { createHash } from 'node:crypto'
import type { Display, Point, Rectangle } from 'electron'
import type { XInputExtension } from 'x11'
import { ApiEmitter } from './ApiEmitter'
import { answer, type Desktop } from './desktop/Desktop'
import { monitorsOf } from './monitors'

class Screen extends ApiEmitter {
  private displays: Display[] = []
  private pointer: Point = { x: 0, y: 0 }

  constructor() {
    super('Screen')
  }

  getAllDisplays(): Display[] {
    return [...this.displays]
  }

  getPrimaryDisplay(): Display {
    return this.displays[0]!
  }

  /** The display that holds most of a rectangle, or else the nearest. */
  getDisplayMatching(bounds: Rectangle): Display {
    // Areas in square pixels; on a tie the first display in the list wins.
    const shared = this.displays.map((display) => overlap(display.bounds, bounds))
    const most = Math.max(...shared)
    if (most > 0) return this.displays[shared.indexOf(most)]!
    return this.getDisplayNearestPoint({ x: bounds.x + bounds.width / 2, y: bounds.y + bounds.height / 2 })
  }

  getDisplayNearestPoint(point: Point): Display {
    const distances = this.displays.map(({ bounds }) => distance(bounds, point))
    return this.displays[distances.indexOf(Math.min(...distances))]!
  }

  getCursorScreenPoint(): Point {
    return { ...this.pointer }
  }

  /** @internal Reads the displays and follows what changes. */
  async begin(desktop: Desktop): Promise<void> {
    const { X, root, mask } = desktop
    const input = await answer<XInputExtension>((reply) => X.require('xinput', reply))
    // Reads can overlap when changes come quickly. If a second starts before the first has its
    // answer, the first finds read 1 against reads 2 and is dropped, so an old layout can't
    // replace a newer one.
    let reads = 0
    const readDisplays = async () => {
      reads += 1
      const read = reads
      const displays = await displaysOf(desktop)
      if (read === reads) this.take(displays)
    }
    const readPointer = async () => {
      const { rootX: x, rootY: y } = await answer<{ rootX: number; rootY: number }>((reply) =>
        X.QueryPointer(root, reply),
      )
      this.pointer = { x, y }
    }
    await Promise.all([readDisplays(), readPointer(), warnOfScale(desktop)])
    desktop.select(root, mask.StructureNotify! | mask.PropertyChange!)
    desktop.listen(root, (event) => {
      const isResized = event.name === 'ConfigureNotify' && event.wid1 === root
      const isNewWorkArea = event.name === 'PropertyNotify' && event.atom === desktop.atoms._NET_WORKAREA
      if (isResized || isNewWorkArea) readDisplays().catch(() => {})
    })
    // Raw motion tells how the device moved, not where the pointer now is, so each event leads to
    // a query.
    input.XISelectEvents(root, { deviceId: input.AllMasterDevices, mask: ['RawMotion'] })
    X.on('event', (event) => {
      if (event.name === 'XIRawMotion') readPointer().catch(() => {})
    })
  }

  private take(displays: Display[]): void {
    const before = this.displays
    // Set before any event goes out, so a listener that asks for the displays gets the new ones.
    this.displays = displays
    // The first layout is a starting point, not a change, so nobody is told of it.
    if (before.length === 0) return
    for (const display of displays) {
      const old = before.find(({ id }) => id === display.id)
      const changed = (['bounds', 'workArea'] as const).filter(
        (name) => old && JSON.stringify(old[name]) !== JSON.stringify(display[name]),
      )
      if (!old) this.emit('display-added', {}, display)
      else if (changed.length > 0) this.emit('display-metrics-changed', {}, display, changed)
    }
    for (const old of before) {
      if (!displays.some(({ id }) => id === old.id)) this.emit('display-removed', {}, old)
    }
  }
}

export const screen = new Screen()

async function displaysOf(desktop: Desktop): Promise<Display[]> {
  const [monitors, area] = await Promise.all([
    monitorsOf(desktop.X, desktop.root),
    desktop.numbersOf(desktop.root, '_NET_WORKAREA'),
  ])
  const { pixel_width, pixel_height } = desktop.display.screen[0]!
  // Only the first four numbers count; one that is absent falls back to the whole X screen.
  const [x = 0, y = 0, width = pixel_width, height = pixel_height] = area
  return monitors.map(({ name, bounds }) => {
    const workArea = intersection(bounds, { x, y, width, height })
    return {
      ...({} as Display),
      id: idOf(name),
      label: name,
      bounds,
      size: { width: bounds.width, height: bounds.height },
      workArea,
      workAreaSize: { width: workArea.width, height: workArea.height },
      scaleFactor: 1,
      rotation: 0,
    }
  })
}

/** Desktops say in a property of the root window how large text is to be drawn; the runtime scales by it. */
async function warnOfScale({ X, root }: Desktop): Promise<void> {
  const { data } = await answer<{ data: Buffer }>((reply) =>
    X.GetProperty(0, root, X.atoms.RESOURCE_MANAGER!, 0, 0, 4096, reply),
  )
  // 96 stands for 100 % and is assumed when the line is absent; 120 gives 120 / 0.96 = 125 %.
  const dots = Number(/^Xft\.dpi:\s*([\d.]+)/m.exec(data.toString())?.[1] ?? 96)
  if (dots !== 96)
    console.warn(`The desktop is scaled to ${Math.round(dots / 0.96)} %; here all is drawn at 100 %.`)
}

/** The same at every start, whichever other displays there are. */
function idOf(name: string): number {
  // Four bytes of the hash plus 1 give 1 to 4294967296, so never 0. take matches displays by this
  // id, so a renamed monitor counts as one added and one removed.
  return createHash('sha256').update(name).digest().readUInt32BE() + 1
}

function intersection(one: Rectangle, other: Rectangle): Rectangle {
  const x = Math.max(one.x, other.x)
  const y = Math.max(one.y, other.y)
  // Negative when the two lie apart, so overlap checks both sides first: two negative ones would
  // multiply to a positive area.
  const width = Math.min(one.x + one.width, other.x + other.width) - x
  const height = Math.min(one.y + one.height, other.y + other.height) - y
  return { x, y, width, height }
}

function overlap(one: Rectangle, other: Rectangle): number {
  const { width, height } = intersection(one, other)
  return width > 0 && height > 0 ? width * height : 0
}

function distance({ x, y, width, height }: Rectangle, point: Point): number {
  // The last column of a display 1440 wide at x 0 is 1439, so a point at x 1500 is 61 away; a
  // point within gives 0.
  const across = Math.max(x - point.x, 0, point.x - (x + width - 1))
  const down = Math.max(y - point.y, 0, point.y - (y + height - 1))
  return Math.hypot(across, down)
}
