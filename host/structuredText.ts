/**
 * Values as text that keeps what a structured clone keeps: sets, maps, byte arrays, big integers,
 * dates, errors, and `undefined` apart from `null`. Anything else is refused, as a clone refuses it.
 */
export function toText(value: unknown): string {
  return JSON.stringify(pack(value))
}

/**
 * Undoes `toText` and expects text that it wrote, since a `$` member is read as a mark.
 */
export function fromText(text: string): unknown {
  return unpack(JSON.parse(text))
}

/** The member that marks a value JSON has no form for. */
const mark = '$'

/**
 * Without a `value` the mark says it all: `undefined` is written as {"$":"undefined"}.
 */
type Marked = { [mark]: string; value?: unknown }

/**
 * Looked up by the name that `packObject` writes, so both sides have to agree on the names.
 */
const byteViews: Record<string, new (buffer: ArrayBuffer) => ArrayBufferView> = {
  Uint8Array,
  Uint8ClampedArray,
  Int8Array,
  Uint16Array,
  Int16Array,
  Uint32Array,
  Int32Array,
  Float32Array,
  Float64Array,
  BigInt64Array,
  BigUint64Array,
  DataView,
}

function pack(value: unknown): unknown {
  switch (typeof value) {
    case 'string':
    case 'boolean':
      return value
    case 'number':
      // JSON would write NaN and the infinities as null and -0 as 0. The sign of -0 is spelled out
      // because `String(-0)` gives "0".
      return Number.isFinite(value) && !Object.is(value, -0)
        ? value
        : marked('number', Object.is(value, -0) ? '-0' : String(value))
    case 'undefined':
      return marked('undefined')
    case 'bigint':
      return marked('bigint', String(value))
    case 'object':
      return value === null ? null : packObject(value)
    default:
      // Functions and symbols end up here.
      throw new TypeError('An object could not be cloned.')
  }
}

function packObject(value: object): unknown {
  if (Array.isArray(value)) return value.map(pack)
  if (value instanceof Set) return marked('Set', Array.from(value, pack))
  if (value instanceof Map)
    return marked(
      'Map',
      Array.from(value, ([key, held]) => [pack(key), pack(held)]),
    )
  // The time is packed in turn, because that of an invalid date is NaN.
  if (value instanceof Date) return marked('Date', pack(value.getTime()))
  if (value instanceof RegExp) return marked('RegExp', [value.source, value.flags])
  if (value instanceof Error) return marked('Error', [value.name, value.message, value.stack])
  if (value instanceof ArrayBuffer) return marked('ArrayBuffer', base64(new Uint8Array(value)))
  if (ArrayBuffer.isView(value)) {
    // Takes just the part of the buffer that the view shows. `new Uint16Array([1, 2,
    // 3]).subarray(1)` has offset 2 and length 4 in bytes.
    const bytes = new Uint8Array(value.buffer, value.byteOffset, value.byteLength)
    // Cuts "Uint16Array" out of "[object Uint16Array]". A Node `Buffer` calls itself "Uint8Array"
    // here and so arrives as one.
    const name = Object.prototype.toString.call(value).slice(8, -1)
    return marked('bytes', [name, base64(bytes)])
  }
  const entries = Object.entries(value).map(([key, held]) => [key, pack(held)] as const)
  // An object with a `$` of its own would be read as a mark. It travels as pairs instead: { $: 'x'
  // } becomes { $: 'Object', value: [['$', 'x']] }.
  return Object.hasOwn(value, mark) ? marked('Object', entries) : Object.fromEntries(entries)
}

function unpack(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(unpack)
  if (Object.hasOwn(value, mark)) return unpackMarked(value as Marked)
  return Object.fromEntries(Object.entries(value).map(([key, held]) => [key, unpack(held)]))
}

/**
 * Unpacks the inner value just for the kinds whose contents were packed. The others hold plain
 * texts, or lists of them, that are used as they are.
 */
function unpackMarked({ [mark]: kind, value }: Marked): unknown {
  switch (kind) {
    case 'undefined':
      return undefined
    case 'number':
      return Number(value)
    case 'bigint':
      return BigInt(value as string)
    case 'Set':
      return new Set(unpack(value) as unknown[])
    case 'Map':
      return new Map(unpack(value) as [unknown, unknown][])
    case 'Date':
      return new Date(unpack(value) as number)
    case 'RegExp': {
      const [source, flags] = value as [string, string]
      return new RegExp(source, flags)
    }
    case 'Error': {
      const [name, message, stack] = value as [string, string, string | undefined]
      // The class isn't restored: a RangeError comes back as a plain Error whose name is
      // "RangeError".
      return Object.assign(new Error(message), { name, stack })
    }
    case 'ArrayBuffer':
      return fromBase64(value as string).buffer
    case 'bytes': {
      const [name, text] = value as [string, string]
      const View = byteViews[name] ?? Uint8Array
      // The decoded bytes fill a buffer of their own from its start, so the view needs neither
      // offset nor length.
      return new View(fromBase64(text).buffer)
    }
    default:
      // Takes the pairs of an object that had a `$` member, whose names are therefore not read as
      // marks again.
      return Object.fromEntries((value as [string, unknown][]).map(([key, held]) => [key, unpack(held)]))
  }
}

function marked(kind: string, value?: unknown): Marked {
  return value === undefined ? { [mark]: kind } : { [mark]: kind, value }
}

function base64(bytes: Uint8Array): string {
  let binary = ''
  // In pieces, because a call takes a limited number of arguments.
  for (let at = 0; at < bytes.length; at += 0x8000) {
    // Each byte becomes one character from 0 to 255, the range that `btoa` accepts.
    binary += String.fromCharCode(...bytes.subarray(at, at + 0x8000))
  }
  return btoa(binary)
}

export function fromBase64(text: string): Uint8Array<ArrayBuffer> {
  const binary = atob(text)
  const bytes = new Uint8Array(binary.length)
  // Ten times as fast as `Uint8Array.from`, which a page with many follows would wait for.
  for (let at = 0; at < binary.length; at += 1) bytes[at] = binary.charCodeAt(at)
  return bytes
}
