import type { Rectangle } from 'electron'
import type { XClient } from 'x11'
import { answer } from './desktop/Desktop'

export interface Monitor {
  name: string
  isPrimary: boolean
  bounds: Rectangle
}

type Reply<T> = (error: Error | null, result: T) => void

interface RandrExtension {
  majorOpcode: number
  GetScreenResources(window: number, reply: Reply<{ outputs: number[] }>): void
}

/** The requests about monitors are newer than the client library, so they are written out here. */
const setMonitor = 43
const deleteMonitor = 44
const getMonitors = 42

/** The monitors of a display, the primary one first. */
export async function monitorsOf(X: XClient, root: number): Promise<Monitor[]> {
  const { majorOpcode } = await randrOf(X)
  const onlyActive = Buffer.from([1, 0, 0, 0])
  const answered = await answer<Buffer>((reply) =>
    request(X, [majorOpcode, getMonitors], root, onlyActive, reply),
  )
  const count = answered.readUInt32LE(4)
  const monitors: Monitor[] = []
  for (let index = 0, at = 24; index < count; index += 1) {
    const [x, y] = [answered.readInt16LE(at + 8), answered.readInt16LE(at + 10)]
    const [width, height] = [answered.readUInt16LE(at + 12), answered.readUInt16LE(at + 14)]
    const name = await answer<string>((reply) => X.GetAtomName(answered.readUInt32LE(at), reply))
    monitors.push({ name, isPrimary: answered[at + 4] === 1, bounds: { x, y, width, height } })
    at += 24 + 4 * answered.readUInt16LE(at + 6)
  }
  return monitors.toSorted((one, other) => Number(other.isPrimary) - Number(one.isPrimary))
}

/**
 * Makes a virtual display look like these monitors side by side, the first the primary one, in place of
 * those it was given before. Without any it is one monitor again.
 */
export async function arrangeMonitors(
  X: XClient,
  root: number,
  wanted: Record<string, Rectangle>,
): Promise<void> {
  const { majorOpcode, GetScreenResources } = await randrOf(X)
  const { outputs } = await answer<{ outputs: number[] }>((reply) => GetScreenResources(root, reply))
  const server = X as unknown as { GrabServer(): void; UngrabServer(): void }
  // Whoever looks meanwhile sees the old monitors or the new ones, never some of both.
  server.GrabServer()
  for (const { name } of await monitorsOf(X, root)) {
    const atom = Buffer.alloc(4)
    atom.writeUInt32LE(await answer((reply) => X.InternAtom(false, name, reply)))
    request(X, [majorOpcode, deleteMonitor], root, atom)
  }
  for (const [index, [name, { x, y, width, height }]] of Object.entries(wanted).entries()) {
    // The first takes the real output over, which would else stay a monitor of its own.
    const own = index === 0 ? outputs : []
    const body = Buffer.alloc(24 + 4 * own.length)
    body.writeUInt32LE(await answer((reply) => X.InternAtom(false, name, reply)))
    body[4] = index === 0 ? 1 : 0
    body.writeUInt16LE(own.length, 6)
    for (const [at, value] of [x, y, width, height].entries()) body.writeInt16LE(value, 8 + 2 * at)
    for (const [at, output] of own.entries()) body.writeUInt32LE(output, 24 + 4 * at)
    request(X, [majorOpcode, setMonitor], root, body)
  }
  server.UngrabServer()
  await monitorsOf(X, root)
}

function randrOf(X: XClient): Promise<RandrExtension> {
  const require = X.require as unknown as (name: 'randr', reply: Reply<RandrExtension>) => void
  return answer((reply) => require.call(X, 'randr', reply))
}

function request(
  X: XClient,
  [opcode, minor]: [number, number],
  root: number,
  body: Buffer,
  reply?: Reply<Buffer>,
): void {
  const line = X as unknown as {
    seq_num: number
    replies: Record<number, unknown>
    pack_stream: { put(data: Buffer): void; submit(expectsReply: boolean): void }
  }
  const head = Buffer.alloc(8)
  head.writeUInt8(opcode, 0)
  head.writeUInt8(minor, 1)
  head.writeUInt16LE(2 + body.length / 4, 2)
  head.writeUInt32LE(root, 4)
  line.seq_num += 1
  if (reply) line.replies[line.seq_num] = [(answered: Buffer) => answered, reply]
  line.pack_stream.put(Buffer.concat([head, body]))
  line.pack_stream.submit(reply !== undefined)
}
