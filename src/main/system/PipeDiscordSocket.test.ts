/*
 * Runs the Discord socket against a real socket server in a folder below "/tmp", where the rule
 * about ownership applies. `discord` records its clients and the text they send, and is taken down
 * after each test. The first test makes three connections in a row with one PipeDiscordSocket, so
 * its indexes and counts depend on that order; the second checks which paths are spoken to.
 */
import { mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { createServer, type Socket } from 'node:net'
import { join } from 'node:path'
import { expect, it, onTestFinished, vi } from 'vitest'
import { PipeDiscordSocket, sharedTmpAllows } from './PipeDiscordSocket'

/** A Discord client in the folder that everybody shares. */
async function discord() {
  const folder = mkdtempSync('/tmp/discord-')
  const path = join(folder, 'discord-ipc-0')
  const clients: Socket[] = []
  const received: string[] = []
  const server = createServer((client) => {
    clients.push(client)
    client.on('data', (bytes) => received.push(bytes.toString()))
  })
  await new Promise<void>((resolve) => server.listen(path, resolve))
  onTestFinished(() => {
    for (const client of clients) client.destroy()
    server.close()
    rmSync(folder, { recursive: true, force: true })
  })
  return { folder, path, clients, received }
}

it('speaks with the client until either side ends it', async () => {
  const { path, clients, received } = await discord()
  const socket = new PipeDiscordSocket()
  const chunks: string[] = []
  const closed = vi.fn()
  socket.onData = (bytes) => chunks.push(Buffer.from(bytes).toString())
  socket.onClose = closed
  // Written before any connection, these bytes are dropped and not queued: the server later
  // receives "hello" alone.
  socket.write(Buffer.from('nobody hears this'))
  expect(await socket.connect(path)).toBe(true)
  socket.write(Buffer.from('hello'))
  await expect.poll(() => received).toEqual(['hello'])
  clients[0]!.write('ready')
  await expect.poll(() => chunks).toEqual(['ready'])

  // Connecting again closes the first connection. It is no longer the current one when its close
  // event arrives, so onClose stays silent.
  expect(await socket.connect(path)).toBe(true)
  await expect.poll(() => clients[0]!.closed).toBe(true)
  expect(closed).not.toHaveBeenCalled()
  await expect.poll(() => clients).toHaveLength(2)
  // This time the other side ends the current connection, which is what onClose reports.
  clients[1]!.end()
  await expect.poll(() => closed).toHaveBeenCalledOnce()

  expect(await socket.connect(path)).toBe(true)
  await expect.poll(() => clients).toHaveLength(3)
  socket.close()
  // The second call finds no current socket and does nothing. A close of one's own is not
  // announced, so the count stays at one.
  socket.close()
  await expect.poll(() => clients[2]!.closed).toBe(true)
  expect(closed).toHaveBeenCalledOnce()
  expect(await socket.connect(`${path}0`)).toBe(false)
})

it("speaks in the shared folder only to the person's own socket", async () => {
  const { folder, path } = await discord()
  const user = process.getuid!()
  const [link, file] = [join(folder, 'link'), join(folder, 'file')]
  symlinkSync(path, link)
  writeFileSync(file, '')
  expect(sharedTmpAllows(path, user)).toBe(true)
  expect(sharedTmpAllows(path, user + 1)).toBe(false)
  expect(sharedTmpAllows(path, undefined)).toBe(false)
  // The link leads to a socket that is allowed, but the check looks at the link itself and does
  // not follow it.
  for (const other of [link, file, join(folder, 'none')]) expect(sharedTmpAllows(other, user)).toBe(false)
  // Outside "/tmp/" the path is accepted without a look at the file, even when the user is
  // unknown.
  expect(sharedTmpAllows('/run/user/1/discord-ipc-0', undefined)).toBe(true)
  expect(await new PipeDiscordSocket().connect(link)).toBe(false)
})
