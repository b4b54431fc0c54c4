import type { ForeignFunctions } from '../system/foreignFunctions'
import type { FullScreenReader } from './FullScreenProbe'

const AnyPropertyType = 0
/** How much is read of the list of a window's states. */
const stateUnits = 256
/** Where a property's value begins in its reply. */
const propertyHeaderBytes = 32

/** Reads the X server's active window. A window of a native Wayland application isn't seen. */
export function openLinuxReader(native: ForeignFunctions): FullScreenReader {
  const { assertAlive, root, request } = connect(native)
  const internAtom = request('xcb_intern_atom', ['uint8', 'uint16', 'str'])
  const getProperty = request('xcb_get_property', ['uint8', 'uint32', 'uint32', 'uint32', 'uint32', 'uint32'])
  const getGeometry = request('xcb_get_geometry', ['uint32'])
  const translateCoordinates = request('xcb_translate_coordinates', ['uint32', 'uint32', 'int16', 'int16'])

  const atomOf = (name: string): number => {
    const atom = internAtom([0, name.length, name], (reply) => reply(8, 'uint32'))
    if (!atom) throw new Error(`the X server has no atom ${name}`)
    return atom
  }
  const valuesOf = (window: number, property: number, units: number): number[] => {
    const values = getProperty([0, window, property, AnyPropertyType, 0, units], (reply) => {
      const [format, count] = [reply(1, 'uint8'), reply(16, 'uint32')]
      if (format !== 32) return []
      const length = Math.min(count, units)
      return Array.from({ length }, (_, index) => reply(propertyHeaderBytes + index * 4, 'uint32'))
    })
    return values ?? []
  }

  const activeWindow = atomOf('_NET_ACTIVE_WINDOW')
  const states = atomOf('_NET_WM_STATE')
  const fullScreen = atomOf('_NET_WM_STATE_FULLSCREEN')

  return {
    read() {
      assertAlive()
      const [window] = valuesOf(root, activeWindow, 1)
      if (!window || !valuesOf(window, states, stateUnits).includes(fullScreen)) return undefined
      const size = getGeometry([window], (reply) => ({
        width: reply(16, 'uint16'),
        height: reply(18, 'uint16'),
      }))
      const place = translateCoordinates([window, root, 0, 0], (reply) => ({
        x: reply(12, 'int16'),
        y: reply(14, 'int16'),
      }))
      return size?.width && size.height && place ? { ...place, ...size } : undefined
    },
  }
}

/** Reads a field of a reply, at its place in bytes. */
type Reply = (offset: number, type: string) => number

/** A connection of its own, for the life of the process. Xlib's would end the process with its first error. */
function connect(native: ForeignFunctions) {
  const xcb = native.load('libxcb.so.1')
  const pointer = native.pointer('void')
  const cookie = native.struct({ sequence: 'uint32' })
  const screens = native.struct({ data: pointer, rem: 'int32', index: 'int32' })

  const hasError = xcb.func('xcb_connection_has_error', 'int', [pointer])
  const getSetup = xcb.func('xcb_get_setup', pointer, [pointer])
  const rootsOf = xcb.func('xcb_setup_roots_iterator', screens, [pointer])

  const connection = xcb.func('xcb_connect', pointer, ['str', pointer])(null, null)
  if (!connection) throw new Error('xcb_connect gave no connection')
  const code = hasError(connection)
  if (code !== 0) throw new Error(`the X server could not be reached (xcb connection error ${code})`)
  const setup = getSetup(connection)
  if (!setup) throw new Error('the X server gave no setup')
  const { data, rem } = rootsOf(setup)
  if (rem < 1 || !data) throw new Error('the X server has no screen')

  return {
    /** The first field of a screen's record. */
    root: native.decode(data, 'uint32') as number,

    assertAlive() {
      if (hasError(connection) !== 0) throw new Error('the X connection failed')
    },

    /** A request with its answer. There is none when the window has just gone. */
    request(name: string, parameters: string[]) {
      const send = xcb.func(name, cookie, [pointer, ...parameters])
      const receive = xcb.func(`${name}_reply`, pointer, [pointer, cookie, pointer])
      return <Result>(values: unknown[], read: (reply: Reply) => Result): Result | undefined => {
        const reply = receive(connection, send(connection, ...values), null)
        if (!reply) return undefined
        try {
          return read((offset, type) => native.decode(reply, offset, type))
        } finally {
          native.free(reply)
        }
      }
    },
  }
}
