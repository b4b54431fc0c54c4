/**
 * Lets two worlds of one document call each other through custom events on the window. Each side
 * listens under the secret and its own name and dispatches under the secret and the other's. A
 * 'call' runs a function by its number, and the 'answer' arrives before the dispatch returns, so
 * calls are synchronous. Functions and promises cross as numbered markers, and a 'settle' follows
 * later for each promise that ends.
 */
type Callable = (...values: unknown[]) => unknown
type Message =
  | ['call', callable: number, values: unknown[]]
  | ['answer', ok: boolean, value: unknown]
  | ['settle', promise: number, ok: boolean, value: unknown]

/**
 * The page's own script and the preload script live in worlds that share the document's events and
 * nothing else. This joins them: values are copied, functions are called through, and what has neither
 * form is refused. Gives back the other world's first function; `secret` keeps the page's code out.
 */
export function joinWorlds(secret: string, own: 'page' | 'preload', first: Callable = () => {}): Callable {
  const other = own === 'page' ? 'preload' : 'page'
  // Number 0 is `first` on both sides, so `through(0)` reaches the other world's without any
  // exchange beforehand. Nothing leaves this list, as the other world may call a number at any
  // time.
  const callables: Callable[] = [first]
  const numbers = new Map([[first, 0]])
  const promises = new Map<number, { resolve: (value: unknown) => void; reject: (error: unknown) => void }>()
  let lastPromise = 0
  // One place is enough even for nested calls: the inner answer is read before the outer one is
  // written.
  let answer: [ok: boolean, value: unknown] = [true, undefined]
  // The page's code may replace these later.
  const { CustomEvent } = window
  const dispatch = window.dispatchEvent.bind(window)

  window.addEventListener(secret + own, (event) => {
    // Keeps the event, and with it the secret in its name, from listeners added to the window
    // later.
    event.stopImmediatePropagation()
    const message = (event as CustomEvent<Message>).detail
    if (message[0] === 'answer') answer = [message[1], unpack(message[2])]
    if (message[0] === 'call') {
      const [, callable, values] = message
      try {
        // Packing is inside the `try` too, so a result that can't cross, such as a symbol, is
        // thrown at the caller.
        say('answer', true, pack(callables[callable]!(...values.map(unpack))))
      } catch (error) {
        say('answer', false, pack(plainError(error)))
      }
    }
    if (message[0] === 'settle') {
      const [, promise, ok, value] = message
      const waiting = promises.get(promise)
      promises.delete(promise)
      if (ok) waiting?.resolve(unpack(value))
      else waiting?.reject(unpack(value))
    }
  })
  return through(0)

  function say(...message: Message): void {
    dispatch(new CustomEvent(secret + other, { detail: message }))
  }

  /** The other world answers while it is being told. */
  function through(callable: number): Callable {
    return (...values) => {
      say('call', callable, values.map(pack))
      const [ok, value] = answer
      if (ok) return value
      throw value
    }
  }

  function pack(value: unknown): unknown {
    // The secret as a key tells a marker from a plain object that happens to have a `number`.
    if (typeof value === 'function') return { [secret]: 'function', number: numberOf(value as Callable) }
    if (typeof value === 'symbol') throw new TypeError('An object could not be cloned.')
    if (typeof value !== 'object' || value === null) return value
    if (value instanceof Promise) return packPromise(value)
    if (Array.isArray(value)) return value.map(pack)
    // Others, such as a Map or a Date, are cloned whole; cloning throws for what it can't copy.
    return isPlain(value) ? mapped(value, pack) : structuredClone(value)
  }

  function unpack(value: unknown): unknown {
    if (Array.isArray(value)) return value.map(unpack)
    // What isn't plain was cloned by `pack` and holds no markers.
    if (typeof value !== 'object' || value === null || !isPlain(value)) return value
    const { [secret]: kind, number } = value as Record<string, unknown>
    if (kind === 'function') return through(number as number)
    if (kind !== 'promise') return mapped(value, unpack)
    return new Promise((resolve, reject) => {
      promises.set(number as number, { resolve, reject })
    })
  }

  function numberOf(callable: Callable): number {
    // `push` gives the new length, so the second function gets 2 - 1 = 1. One sent again keeps its
    // number.
    const known = numbers.get(callable) ?? callables.push(callable) - 1
    numbers.set(callable, known)
    return known
  }

  function packPromise(promise: Promise<unknown>): object {
    lastPromise += 1
    const number = lastPromise
    // A value that can't be packed settles the promise as failed. Neither callback runs before the
    // present code has ended, so the other world has unpacked the marker and is waiting by then.
    promise.then(pack).then(
      (value) => say('settle', number, true, value),
      (error) => say('settle', number, false, pack(plainError(error))),
    )
    return { [secret]: 'promise', number }
  }
}

function isPlain(value: object): boolean {
  const shape = Object.getPrototypeOf(value)
  return shape === Object.prototype || shape === null
}

function mapped(value: object, map: (held: unknown) => unknown): object {
  return Object.fromEntries(Object.entries(value).map(([key, held]) => [key, map(held)]))
}

/** Of an error only the words cross. */
function plainError(error: unknown): unknown {
  return error instanceof Error ? new Error(error.message) : error
}
