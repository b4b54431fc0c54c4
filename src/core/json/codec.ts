import { DecodingError, found } from './DecodingError'
import { type FieldTable, fieldTable, readRecord } from './readRecord'

/** Reads one shape from JSON and writes it back. `decode` raises `DecodingError`; `encode` never fails. */
export interface Codec<T> {
  decode(raw: unknown): T
  encode(value: T): unknown
}

/** How one member of a record is read from and written to its object. */
export interface Field<T> {
  read(object: JsonObject, key: string): T | undefined
  write(value: T | undefined): unknown
  /** How a member that is there is read, where that takes nothing else of the object. */
  readonly value?: (raw: unknown) => T | undefined
  /** Whether a missing member simply has no value. */
  readonly mayLack?: boolean
}

/** A field that always has a value in memory. */
export interface PresentField<T> extends Field<T> {
  readonly present: true
}

export type JsonObject = { readonly [key: string]: unknown }

/** A record or enumeration of the system: its codec and the three ways to use it. */
export interface CodecApi<T> {
  readonly codec: Codec<T>
  /** The value, or nothing where it can't be read. */
  decode(raw: unknown): T | undefined
  decodeOrThrow(raw: unknown): T
  encode(value: T): unknown
}

/** The type that a record's declaration describes. */
export type TypeOf<Api extends { readonly codec: Codec<unknown> }> =
  Api['codec'] extends Codec<infer T> ? T : never

export function isObject(value: unknown): value is JsonObject {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

// --- single values ---

export const stringCodec: Codec<string> = {
  decode(raw) {
    if (typeof raw === 'string') return raw
    throw new DecodingError(`Expected a string, found ${found(raw)}`)
  },
  encode: (value) => value,
}

export const intCodec: Codec<number> = {
  decode(raw) {
    if (Number.isInteger(raw)) return raw as number
    throw new DecodingError(`Expected an integer, found ${found(raw)}`)
  },
  encode: (value) => value,
}

export const doubleCodec: Codec<number> = {
  decode(raw) {
    if (Number.isFinite(raw)) return raw as number
    throw new DecodingError(`Expected a number, found ${found(raw)}`)
  },
  encode: (value) => value,
}

export const boolCodec: Codec<boolean> = {
  decode(raw) {
    if (typeof raw === 'boolean') return raw
    throw new DecodingError(`Expected a Bool, found ${found(raw)}`)
  },
  encode: (value) => value,
}

export function enumCodec<const Value extends string>(values: readonly Value[]): Codec<Value> {
  const known: ReadonlySet<string> = new Set(values)
  return {
    decode(raw) {
      const text = stringCodec.decode(raw)
      if (known.has(text)) return text as Value
      throw new DecodingError(`Unknown case: ${text}`)
    },
    encode: (value) => value,
  }
}

// --- lists and records ---

export function arrayOf(raw: unknown): readonly unknown[] {
  if (Array.isArray(raw)) return raw
  throw new DecodingError(`Expected an array, found ${found(raw)}`)
}

/** A list in which one bad row fails the whole. */
export function arrayCodec<T>(element: Codec<T>): Codec<T[]> {
  return {
    decode: (raw) => arrayOf(raw).map((row) => element.decode(row)),
    encode: (rows) => rows.map((row) => element.encode(row)),
  }
}

type Spec = Readonly<Record<string, Field<unknown>>>
type FieldType<F> = F extends Field<infer T> ? T : never
type PresentKeys<S> = { [K in keyof S]: S[K] extends PresentField<unknown> ? K : never }[keyof S]

/** The record a table of fields describes: fields that may be absent are optional members. */
export type StructOf<S> = Flat<
  { -readonly [K in PresentKeys<S>]: FieldType<S[K]> } & {
    -readonly [K in Exclude<keyof S, PresentKeys<S>>]?: FieldType<S[K]>
  }
>
type Flat<T> = { [K in keyof T]: T[K] }

/** A keyed record. Fields are read in the order they are declared, so a failure names the first bad one. */
export function struct<const S extends Spec>(spec: S): Codec<StructOf<S>> {
  let made: FieldTable | undefined
  const table = () => {
    made ??= fieldTable(spec)
    return made
  }
  return {
    decode(raw) {
      if (isObject(raw)) return readRecord(raw, table()) as StructOf<S>
      throw new DecodingError(`Expected an object, found ${found(raw)}`)
    },
    encode(value) {
      const object: Record<string, unknown> = {}
      for (const [key, field] of table().sorted) {
        const member = (value as Record<string, unknown>)[key]
        const written = member === undefined && field.mayLack ? undefined : field.write(member)
        if (written !== undefined) object[key] = written
      }
      return object
    },
  }
}

// --- the strengths of a field ---

/** A missing member or a bad value fails the record. */
export function required<T>(codec: Codec<T>): PresentField<T> {
  const fail = (key: string) => {
    throw new DecodingError(`Missing key: ${key}`)
  }
  return { ...memberField(codec, codec.decode, fail), present: true }
}

/** The member may be missing; a bad value fails the record. */
export function optional<T>(codec: Codec<T>): Field<T> {
  return memberField(codec, codec.decode)
}

/** The member may be missing; a bad value is dropped and the record survives. */
export function lenient<T>(codec: Codec<T>): Field<T> {
  return memberField(codec, (raw) => tryDecode(codec, raw))
}

/** A missing member takes the fallback, made afresh each time; a bad value fails the record. */
export function withDefault<T>(codec: Codec<T>, fallback: NoInfer<() => T>): PresentField<T> {
  return { ...memberField(codec, codec.decode, fallback), present: true }
}

/** A missing member or a bad value takes the fallback, made afresh each time. */
export function lenientDefault<T>(codec: Codec<T>, fallback: NoInfer<() => T>): PresentField<T> {
  return { ...memberField(codec, (raw) => tryDecode(codec, raw) ?? fallback(), fallback), present: true }
}

/** A field of one member. Where that is missing, `missing` answers; without it the member may lack. */
function memberField<T>(
  codec: Codec<T>,
  value: (raw: unknown) => T | undefined,
  missing?: (key: string) => T,
): Field<T> {
  return {
    read(object, key) {
      const raw = object[key]
      // JSON null counts as missing, and inherited members are never seen.
      const isThere = raw !== null && raw !== undefined && Object.hasOwn(object, key)
      return isThere ? value(raw) : missing?.(key)
    },
    value,
    mayLack: missing === undefined,
    write: (member) => (member === undefined ? undefined : codec.encode(member)),
  }
}

// --- using a codec ---

/** The decoded value, or nothing where it can't be read. Other failures pass through. */
export function tryDecode<T>(codec: Codec<T>, raw: unknown): T | undefined {
  try {
    return codec.decode(raw)
  } catch (error) {
    if (error instanceof DecodingError) return undefined
    throw error
  }
}

/** A codec made on its first use, for records that contain each other. */
export function lazyCodec<T>(make: () => Codec<T>): Codec<T> {
  let made: Codec<T> | undefined
  const codec = () => {
    made ??= make()
    return made
  }
  return { decode: (raw) => codec().decode(raw), encode: (value) => codec().encode(value) }
}

export function codecApi<T>(codec: Codec<T>): CodecApi<T> {
  return {
    codec,
    decode: (raw) => tryDecode(codec, raw),
    decodeOrThrow: (raw) => codec.decode(raw),
    encode: (value) => codec.encode(value),
  }
}
