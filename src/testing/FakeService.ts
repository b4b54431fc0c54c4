import type { Fetch } from '../core/desktop/Fetch'

export interface FakeAnswer {
  status?: number
  headers?: Record<string, string>
  body?: string | Uint8Array | ReadableStream
}

/** A body of 64 MB, and how many bytes of it were read. */
export function hugeBody(): { body: ReadableStream; read: () => number } {
  const part = new Uint8Array(64 * 1024).fill(32)
  let read = 0
  const pull = (controller: ReadableStreamDefaultController) => {
    read += part.length
    controller.enqueue(part)
    if (read === 2 ** 26) controller.close()
  }
  return { body: new ReadableStream({ pull }), read: () => read }
}

/** Answers web requests one after the other from a list, and remembers them. An `Error` fails its request. */
export class FakeService {
  readonly requests: { url: string; headers: Record<string, string> }[] = []
  private readonly answers: (FakeAnswer | Error)[]

  constructor(...answers: (FakeAnswer | Error)[]) {
    this.answers = answers
  }

  /** What it answers from now on. */
  next(...answers: (FakeAnswer | Error)[]): void {
    this.answers.push(...answers)
  }

  readonly fetch: Fetch = async (url, { headers }) => {
    this.requests.push({ url, headers })
    const answer = this.answers.shift()
    if (!answer) throw new Error(`Nobody expected a request of ${url}`)
    if (answer instanceof Error) throw answer
    const { status = 200, headers: sent = {}, body = '' } = answer
    const response = new Response(status === 304 ? null : (body as string), { status })
    for (const [name, value] of Object.entries(sent)) response.headers.set(name, value)
    return response
  }
}
