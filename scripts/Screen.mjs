// What stands on a display, as a person sees it: the app's windows and pictures of them.
import { crc32, deflateSync } from 'node:zlib'
import x11 from 'x11'

/** The stand-in's windows bear the program's name, those of the runtime the name of its desktop file. */
const appClasses = ['Tallyfin', 'com.tallyfin.Tallyfin']

export class Screen {
  /** @param {string} address what `DISPLAY` names */
  static async connect(address) {
    const display = await connect(address)
    const composite = await ask((reply) => display.client.require('composite', reply))
    return new Screen(display, composite)
  }

  constructor(display, composite) {
    this.X = display.client
    this.display = display
    this.root = display.screen[0].root
    this.composite = composite
    this.X.on('error', () => {})
  }

  /** The app's windows that are on the screen, the lowest first. */
  async windows() {
    const found = []
    for (const outer of await this.childrenOf(this.root)) {
      // A window manager puts a window into a frame of its own.
      for (const id of [outer, ...(await this.childrenOf(outer))]) {
        const facts = await this.window(id)
        if (facts) found.push(facts)
      }
    }
    return found
  }

  /** One of them, by its id. */
  window(id) {
    return this.factsOf(id).catch(() => undefined)
  }

  /** A picture of one window, also of what others hide, or else of the whole screen, as PNG. */
  async picture(window) {
    const { pixel_width: width, pixel_height: height } = this.display.screen[0]
    if (!window) return this.read(this.root, { x: 0, y: 0, width, height })
    const pixmap = this.X.AllocID()
    this.composite.RedirectWindow(window.id, this.composite.Redirect.Automatic)
    // What was hidden is drawn now.
    await new Promise((resolve) => setTimeout(resolve, 200))
    this.composite.NameWindowPixmap(window.id, pixmap)
    const png = await this.read(pixmap, { ...window.bounds, x: 0, y: 0 })
    this.composite.UnredirectWindow(window.id)
    return png
  }

  /** What the stand-in runtime says of the tray, the open menu and the notifications. */
  records() {
    return this.textOf(this.root, '_TALLYFIN_RECORDS')
  }

  close() {
    this.X.terminate()
  }

  async childrenOf(window) {
    const { children } = await ask((reply) => this.X.QueryTree(window, reply)).catch(() => ({ children: [] }))
    return children
  }

  async factsOf(id) {
    const names = (await this.textOf(id, 'WM_CLASS')).split('\0')
    if (!names.some((name) => appClasses.includes(name))) return undefined
    const { mapState } = await ask((reply) => this.X.GetWindowAttributes(id, reply))
    if (mapState !== 2) return undefined
    const { width, height } = await ask((reply) => this.X.GetGeometry(id, reply))
    const { destX: x, destY: y } = await ask((reply) =>
      this.X.TranslateCoordinates(id, this.root, 0, 0, reply),
    )
    const states = await this.atomsOf(id, '_NET_WM_STATE')
    return { id, title: await this.textOf(id, '_NET_WM_NAME'), bounds: { x, y, width, height }, states }
  }

  async atomsOf(id, name) {
    const data = await this.property(id, name)
    const atoms = Array.from({ length: data.length >> 2 }, (_, index) => data.readUInt32LE(index * 4))
    return Promise.all(atoms.map((atom) => ask((reply) => this.X.GetAtomName(atom, reply))))
  }

  async textOf(id, name) {
    return (await this.property(id, name)).toString()
  }

  async property(id, name) {
    const atom = await ask((reply) => this.X.InternAtom(false, name, reply))
    return (await ask((reply) => this.X.GetProperty(0, id, atom, 0, 0, 65_536, reply))).data
  }

  async read(drawable, { x, y, width, height }) {
    const zPixmap = 2
    const { data } = await ask((reply) =>
      this.X.GetImage(zPixmap, drawable, x, y, width, height, 0xffffffff, reply),
    )
    return encodePng(width, height, data)
  }
}

/** A line of its own to the X server at this address. */
export async function connect(address) {
  const display = await ask((reply) => x11.createClient({ display: address }, reply))
  // The library keeps one list of atoms for all its clients, but every display numbers them anew.
  display.client.atoms = { ...display.client.atoms }
  return display
}

/** The answer to a request that takes a callback. */
export function ask(request) {
  return new Promise((resolve, reject) => {
    request((error, answer) => (error ? reject(error) : resolve(answer)))
  })
}

/** The server's pixels are blue, green, red and one byte that says nothing. */
function encodePng(width, height, pixels) {
  const rows = Buffer.alloc((width * 3 + 1) * height)
  let to = 0
  for (let from = 0; from < width * height * 4; from += 4) {
    if (from % (width * 4) === 0) to += 1
    rows[to++] = pixels[from + 2]
    rows[to++] = pixels[from + 1]
    rows[to++] = pixels[from]
  }
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  header.set([8, 2], 8)
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a])
  return Buffer.concat([
    signature,
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

function chunk(name, data) {
  const body = Buffer.concat([Buffer.from(name), data])
  const length = Buffer.alloc(4)
  length.writeUInt32BE(data.length)
  const sum = Buffer.alloc(4)
  sum.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, sum])
}
