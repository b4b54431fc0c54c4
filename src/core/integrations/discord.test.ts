/*
 * Runs the presence, the connection and the frame format together against a fake client on a real
 * local socket, while time moves only by a hand-driven clock. A test calls `update`, reads the
 * handshake with `next`, answers with `ready` and then reads the activity. Reading the handshake
 * first matters: it proves that the client is connected before anything is sent to it or the clock
 * is moved. The last tests need no server and use stub sockets or plain calls.
 */
import { createConnection, createServer, type Server, type Socket } from 'node:net'
import { join } from 'node:path'
import { expect, it, onTestFinished } from 'vitest'
import { HandClock, settled } from '../../testing/HandClock'
import { kickOff } from '../../testing/match'
import { temporaryFolder } from '../../testing/temporaryFolder'
import type { DiscordSocket } from '../desktop/DiscordSocket'
import { DiscordConnection } from './DiscordConnection'
import { DiscordIPC } from './DiscordIPC'
import { DiscordPresence } from './DiscordPresence'
import { discordPipePaths } from './discordPipePaths'

const ready = { cmd: 'DISPATCH', evt: 'READY' }

/** A Discord client that listens on a real socket and does what the test says. */
class FakeDiscord {
  /** Everything received and not yet asked for, as opcode and payload text. */
  private readonly received: [opcode: number, payload: string][] = []
  /**
   * Does nothing until `next` puts its own resolver here. There is room for one waiter only, so
   * two calls of `next` must not wait at the same time.
   */
  private wake = () => {}
  private readonly clients: Socket[] = []

  static async listen(path: string): Promise<FakeDiscord> {
    const discord = new FakeDiscord()
    const server: Server = createServer((client) => discord.accept(client))
    await new Promise<void>((resolve) => server.listen(path, resolve))
    onTestFinished(() => {
      // Closing a server only stops new connections, so those still open are destroyed first.
      for (const client of discord.clients) client.destroy()
      server.close()
    })
    return discord
  }

  async next(): Promise<[opcode: number, payload: string]> {
    // A chunk may wake this without completing a frame, hence the loop.
    while (this.received.length === 0) await new Promise<void>((resolve) => (this.wake = resolve))
    return this.received.shift()!
  }

  /** The next frame, an activity: what it shows. */
  async activity(): Promise<unknown> {
    const [opcode, payload] = await this.next()
    expect(opcode).toBe(1)
    return JSON.parse(payload).args.activity
  }

  /** Sends frames in one chunk to the latest client, or to an earlier one. */
  send(frames: [opcode: number, payload: unknown][], client = this.clients.length - 1): void {
    // All frames go out in one write, so the receiver has to take several from one buffer.
    const chunks = frames.map(([opcode, payload]) =>
      DiscordIPC.frame(opcode, Buffer.from(JSON.stringify(payload))),
    )
    this.clients[client]!.write(Buffer.concat(chunks))
  }

  hangUp(): void {
    this.clients.at(-1)!.end()
  }

  /** Waits until a client has gone. */
  async gone(client: number): Promise<void> {
    const socket = this.clients[client]!
    // The close event fires once; waiting for it after the fact would hang.
    if (!socket.closed) await new Promise((resolve) => socket.once('close', resolve))
  }

  private accept(client: Socket): void {
    this.clients.push(client)
    let buffer = Buffer.alloc(0)
    client.on('data', (chunk) => {
      buffer = Buffer.concat([buffer, chunk])
      // Eight header bytes come first, with the payload length at offset 4. The handshake's 25
      // bytes of JSON make `end` 33, and what follows stays for the next round.
      while (buffer.length >= 8 && buffer.length >= 8 + buffer.readUInt32LE(4)) {
        const end = 8 + buffer.readUInt32LE(4)
        this.received.push([buffer.readUInt32LE(0), buffer.toString('utf8', 8, end)])
        buffer = buffer.subarray(end)
      }
      this.wake()
    })
  }
}

class UnixSocket implements DiscordSocket {
  onData: DiscordSocket['onData']
  onClose: DiscordSocket['onClose']
  private socket: Socket | undefined

  connect(path: string): Promise<boolean> {
    const socket = createConnection(path)
    this.socket = socket
    // The handler is looked up at each event, because `DiscordConnection` removes it when it lets
    // the socket go.
    socket.on('data', (bytes) => this.onData?.(bytes))
    socket.on('close', () => this.onClose?.())
    return new Promise((resolve) => {
      socket.on('connect', () => resolve(true))
      // A missing endpoint resolves to false instead of rejecting. The close event that follows
      // finds the link already given up and changes nothing.
      socket.on('error', () => resolve(false))
    })
  }

  write(bytes: Uint8Array): void {
    this.socket?.write(bytes)
  }

  close(): void {
    // `end` still flushes what was written, so the frame that clears the activity arrives although
    // `close` comes right after it.
    this.socket?.end()
  }
}

async function world(endpoints: string[] = ['discord-ipc-0']) {
  const folder = temporaryFolder()
  const clock = new HandClock(kickOff)
  const paths = endpoints.map((name) => join(folder, name))
  let nonce = 0
  const presence = new DiscordPresence({
    applicationId: '123',
    makeConnection: () => new DiscordConnection(() => new UnixSocket(), paths, clock.schedule),
    pid: 77,
    now: clock.now,
    sleeper: clock.sleeper,
    newNonce: () => `nonce ${++nonce}`,
  })
  onTestFinished(() => presence.stop())
  // Only the last endpoint gets a listener; a test that wants others to answer must start them
  // itself.
  return { clock, presence, discord: await FakeDiscord.listen(paths.at(-1)!), paths }
}

const watching = (state?: string) => ({
  details: 'Watching A v B',
  startMs: kickOff,
  ...(state !== undefined && { state }),
})
const shown = (state?: string) => ({
  details: 'Watching A v B',
  timestamps: { start: kickOff },
  ...(state !== undefined && { state }),
})
/**
 * The keys are in sorted order, as `writeSorted` puts them, not in the order `handshake` names
 * them.
 */
const handshake = [0, '{"client_id":"123","v":1}']

it('shows the match on the first client that answers, and clears it again', async () => {
  const { clock, presence, discord, paths } = await world(['missing', 'silent', 'discord-ipc-1'])
  const silent = await FakeDiscord.listen(paths[1]!)
  presence.update(watching('1–0 · 12'))
  expect(await silent.next()).toEqual(handshake)
  // Ends the try at the silent endpoint, which accepts but never says it is ready. The activity is
  // therefore first sent at `kickOff` plus 3 seconds.
  clock.advance(3)
  expect(await discord.next()).toEqual(handshake)

  discord.send([[3, 'before']])
  expect(await discord.next()).toEqual([4, '"before"'])
  discord.send([
    [1, ready],
    [3, { any: 'thing' }],
  ])
  // The pong is written while the chunk is handled and the activity only after `connect` resolves,
  // so sorting by opcode keeps the test free of that order.
  const first = [await discord.next(), await discord.next()].sort(([a], [b]) => a - b)
  expect(first).toEqual([
    [
      1,
      '{"args":{"activity":{"details":"Watching A v B","state":"1–0 · 12",' +
        `"timestamps":{"start":${kickOff}}},"pid":77},"cmd":"SET_ACTIVITY","nonce":"nonce 1"}`,
    ],
    [4, '{"any":"thing"}'],
  ])

  // The same again is not sent, and changes come together after 15 seconds.
  presence.update(watching('1–0 · 12'))
  await clock.run(5)
  presence.update(watching('1–0 · 13'))
  await clock.run(5)
  presence.update(watching())
  // Sent at second 3 and changed at second 8, the presence has 10 seconds left to wait, which
  // gives 18. The change at second 13 joins that same wait, so "1–0 · 13" is never sent.
  expect(clock.due).toEqual([kickOff + 18_000])
  await clock.run(5)
  expect(await discord.activity()).toEqual(shown())

  // Clearing does not wait for the 15 seconds.
  presence.update(undefined)
  expect(await discord.activity()).toBeNull()
  await discord.gone(0)
  expect(clock.due).toEqual([])
})

it('connects again at once when Discord goes, and every minute until it is back', async () => {
  const { clock, presence, discord } = await world()
  presence.update(watching())
  await discord.next()
  discord.send([[1, ready]])
  await discord.activity()

  discord.send([[2, {}]])
  expect(await discord.next()).toEqual(handshake)
  discord.send([[1, ready]])
  // The same presence is told again, and at once, because `sent` is forgotten together with its
  // connection.
  expect(await discord.activity()).toEqual(shown())

  discord.hangUp()
  expect(await discord.next()).toEqual(handshake)
  // Ready and gone in one breath is a try that failed.
  discord.send([
    [1, ready],
    [2, {}],
  ])
  // Clients count from 0, so this is the third connection. It closed before `adopt` could set
  // `onClose`, so the search sleeps 60 seconds instead of starting over.
  await discord.gone(2)
  await clock.run(60)
  expect(await discord.next()).toEqual(handshake)
  discord.send([[1, ready]])
  expect(await discord.activity()).toEqual(shown())
})

it('can be switched off and on while it connects', async () => {
  const { presence, discord } = await world()
  presence.update(watching('old'))
  await discord.next()
  presence.update(undefined)
  presence.update(watching('new'))
  expect(await discord.next()).toEqual(handshake)
  // The abandoned try is still waiting for its answer. Being ready now only gets it closed, and
  // "old" is never shown.
  discord.send([[1, ready]], 0)
  await discord.gone(0)
  discord.send([[1, ready]], 1)
  expect(await discord.activity()).toEqual(shown('new'))
})

it('tries nothing more once it is closed, and gives up on bytes that are no frames', async () => {
  const clock = new HandClock(0)
  const sockets: DiscordSocket[] = []
  const makeSocket = () => {
    const socket = {
      connect: async () => true,
      write() {},
      close() {},
      onData: undefined,
      onClose: undefined,
    }
    sockets.push(socket)
    return socket
  }
  const connection = new DiscordConnection(makeSocket, ['a', 'b'], clock.schedule)
  const connecting = connection.connect('123')
  connection.close()
  expect(await connecting).toBe(false)
  // `connect` makes its first socket before it returns, and the new round set by `close` keeps it
  // from trying "b".
  expect(sockets).toHaveLength(1)
  expect(clock.due).toEqual([])

  const again = connection.connect('123')
  const frame = DiscordIPC.frame(1, Buffer.from(JSON.stringify(ready)))
  // The cuts fall inside the header and inside the payload, so only the third part completes the
  // frame.
  for (const part of [frame.subarray(0, 3), frame.subarray(3, 20), frame.subarray(20)])
    sockets[1]!.onData!(part)
  expect(await again).toBe(true)
  let closed = 0
  connection.onClose = () => closed++
  // One byte over the limit. The 0xff bytes read as a length of 4,294,967,295, so no frame would
  // ever be complete and only the limit ends the link.
  sockets[1]!.onData!(Buffer.alloc(1_048_577, 0xff))
  expect([connection.isOpen, closed]).toEqual([false, 1])
  await settled()
})

it('lists the endpoints of each platform', () => {
  expect(discordPipePaths()).toHaveLength(10)
  expect(discordPipePaths('win32')[9]).toBe('\\\\?\\pipe\\discord-ipc-9')
  const linux = discordPipePaths('linux', {
    XDG_RUNTIME_DIR: '/run/user/1000/',
    TMPDIR: '//tmp//',
    TMP: 'relative',
  })
  // Two folders remain, since "relative" is dropped and "//tmp//" becomes the same "/tmp/" as the
  // fallback. Each has three variants with ten sockets: 2 × 3 × 10 = 60.
  expect(linux).toHaveLength(60)
  expect([linux[0], linux[10], linux[20], linux[30]]).toEqual([
    '/run/user/1000/discord-ipc-0',
    '/run/user/1000/app/com.discordapp.Discord/discord-ipc-0',
    '/run/user/1000/snap.discord/discord-ipc-0',
    '/tmp/discord-ipc-0',
  ])
  expect(discordPipePaths('linux', { TEMP: '/' })[0]).toBe('/discord-ipc-0')
})

it('takes only an application id that the build filled in', () => {
  // An unfilled variable, blanks and a missing value all become empty, which makes `update` do
  // nothing.
  const ids = [' 123 ', '  ', undefined, '$(DISCORD_ID)'].map(DiscordPresence.applicationId)
  expect(ids).toEqual(['123', '', '', ''])
})
