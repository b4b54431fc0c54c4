// The service on this computer, with a made-up season in every sport that plays out by the clock.
//
//   npm run service -- --seed derby --speed 20        answers at http://127.0.0.1:8787
//   curl 127.0.0.1:8787/script -d '{"score": "home", "after": 5}'
//   curl 127.0.0.1:8787/fault -d '{"status": 503}'    and '{}' when all is well again
//
//   const service = await LocalService.start({ seed: 'derby', clock: clock.now })
//   const match = service.script({ score: 'home', after: 5, player: 'Saka' })
//   service.fault({ down: true })
//   await service.stop()

import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { isObject } from '../src/core/json/codec'
import { SECOND } from '../src/core/time/iso'
import { ChangeTimes } from './answers/ChangeTimes'
import { withFirstFootballIds, withFootballIdsOf } from './answers/footballIds'
import { type Reply, refused, reply } from './answers/reply'
import { notFound, Refusal } from './answers/Served'
import type { Fault } from './Fault'
import { type Order, obey } from './Order'
import { Season } from './season/Season'
import { SeasonClock } from './season/SeasonClock'
import { World } from './season/World'

interface Options {
  /** The same seed gives the same season. */
  seed?: string
  clock?: () => number
  /** How many times faster the season goes than the clock. */
  speed?: number
  /** The season's time at the start, which is otherwise the clock's. The same time gives the same matches. */
  at?: number
  /** Without one, any that is free. */
  port?: number
  /** So many more football matches are always in play, up to 800. */
  crowd?: number
}

/** What somebody sent: usage data or feedback. */
export interface Received {
  path: string
  body: unknown
}

const mostBytes = 1_000_000
const mostReceived = 100

/** The service on this computer, over the loopback only. */
export class LocalService {
  /** The last things that were posted. */
  readonly received: Received[] = []
  private current: Fault = {}
  private readonly changes = new ChangeTimes()
  private readonly waits = new Set<NodeJS.Timeout>()

  private constructor(
    private readonly season: Season,
    private readonly server: Server,
  ) {
    server.on('request', (request, response) => this.answer(request, response))
  }

  static async start(options: Options = {}): Promise<LocalService> {
    const { seed = 'tallyfin', clock = Date.now, speed = 1, at, port = 0, crowd = 0 } = options
    const mark = at === undefined ? undefined : { season: at, clock: clock() }
    const season = new Season(seed, new World(crowd), new SeasonClock(clock, speed, mark))
    const server = createServer()
    await new Promise<void>((resolve, reject) => {
      server.once('error', reject)
      server.listen(port, '127.0.0.1', resolve)
    })
    return new LocalService(season, server)
  }

  get url(): string {
    return `http://127.0.0.1:${(this.server.address() as AddressInfo).port}`
  }

  /** Has a match do something, and gives back its id. */
  script({ match, ...order }: Order): string {
    const { footballGeneration } = this.season
    const id = match === undefined ? {} : { match: withFirstFootballIds(footballGeneration, match) }
    return withFootballIdsOf(footballGeneration, obey(this.season, { ...order, ...id }))
  }

  /** What is wrong from now on, in place of what was; nothing where nothing is named. */
  fault(fault: Fault): void {
    this.current = fault
    this.season.footballGeneration = fault.footballGeneration ?? 1
  }

  async stop(): Promise<void> {
    for (const wait of this.waits) clearTimeout(wait)
    const closed = new Promise((resolve) => this.server.close(resolve))
    this.server.closeAllConnections()
    await closed
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const { url = '/' } = request
    const fault = this.faultOf(url)
    if (fault.slow) await this.wait(fault.slow)
    if (fault.down) {
      request.socket.destroy()
      return
    }
    const { status, headers, body } = await this.reply(request, url, fault).catch((failure) => {
      if (failure instanceof Refusal) return refused(failure)
      console.error(failure)
      return refused(new Refusal(500, 'internal', String(failure)))
    })
    response.writeHead(status, headers).end(fault.brokenJSON ? body.slice(0, body.length / 2) : body)
  }

  private faultOf(url: string): Fault {
    const { on = '' } = this.current
    // Whatever is wrong with it, it takes orders, and a start finds it running.
    const isSpared = ['/script', '/fault', '/v1/health'].includes(url)
    return isSpared || !url.startsWith(`/${on}`) ? {} : this.current
  }

  private async reply(request: IncomingMessage, url: string, fault: Fault): Promise<Reply> {
    if (fault.status !== undefined) {
      throw new Refusal(fault.status, 'unavailable', 'The service is being worked on.')
    }
    if (request.method === 'GET') {
      // Only a whole answer can be broken.
      const known = fault.brokenJSON ? undefined : request.headers['if-none-match']
      return reply(this.season, this.changes, url, fault, known)
    }
    if (request.method !== 'POST') throw new Refusal(405, 'bad_method', 'Nothing is done that way here.')
    return this.take(url, await bodyOf(request))
  }

  private take(url: string, body: unknown): Reply {
    const done = { status: 204, headers: {}, body: '' }
    switch (url) {
      case '/script':
        return { ...done, status: 200, body: `${this.script(body as Order)}\n` }
      case '/fault':
        this.fault(body as Fault)
        return done
      case '/v1/metrics':
      case '/v1/feedback':
        this.received.push({ path: url.slice(1), body })
        this.received.splice(0, this.received.length - mostReceived)
        return done
      default:
        throw notFound()
    }
  }

  private wait(seconds: number): Promise<void> {
    return new Promise((resolve) => {
      const wait = setTimeout(() => {
        this.waits.delete(wait)
        resolve()
      }, seconds * SECOND)
      this.waits.add(wait)
    })
  }
}

async function bodyOf(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request) {
    size += chunk.length
    if (size > mostBytes) throw new Refusal(413, 'too_large', 'That is more than anybody has to say.')
    chunks.push(chunk)
  }
  try {
    const body: unknown = JSON.parse(Buffer.concat(chunks).toString())
    if (isObject(body)) return body
  } catch {
    // Refused below.
  }
  throw new Refusal(400, 'bad_body', 'The body must be a JSON object.')
}
