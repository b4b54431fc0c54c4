/*
 * Offers what the app writes to other programs through the X11 clipboard. A write turns its items
 * into bytes, replaces the map held in this module, and then claims the CLIPBOARD selection for a
 * tiny window. Requests that reach this window are served from whatever the map holds at that
 * moment. Reads by the app come from the same map, without asking the X server.
 */
import type { XEvent } from 'x11'
import { answer } from './desktop/Desktop'
import { platform } from './platform'

type Content = string | Blob | Promise<string | Blob>

/** Contents for the clipboard, by type. */
export class ClipboardItem {
  constructor(private readonly contents: Record<string, Content>) {}

  get types(): string[] {
    return Object.keys(this.contents)
  }

  async getType(type: string): Promise<Blob> {
    const content = await this.contents[type]
    if (content === undefined) throw new Error(`The clipboard holds nothing of the type ${type}.`)
    return content instanceof Blob ? content : new Blob([content], { type })
  }
}

/** What other programs may ask of the clipboard, by the type they ask for. */
let held = new Map<string, Buffer>()
let owner: number | undefined

/** Gives out what the app has put there; what other programs have put there it doesn't read. */
export const clipboard = {
  writeText: (text: string): Promise<void> => clipboard.write([new ClipboardItem({ 'text/plain': text })]),

  async write(items: ClipboardItem[]): Promise<void> {
    // Gathered apart from `held`, so a content that rejects leaves the earlier clipboard whole. Of
    // two items with the same type the later one wins.
    const contents = new Map<string, Buffer>()
    for (const item of items) {
      for (const type of item.types) {
        contents.set(type, Buffer.from(await (await item.getType(type)).arrayBuffer()))
      }
    }
    const text = contents.get('text/plain')
    // X11 programs ask for text by this name. An empty Buffer is truthy, so empty text is offered
    // too.
    if (text) contents.set('UTF8_STRING', text)
    held = contents
    await own()
  },

  readText: async (): Promise<string> => held.get('text/plain')?.toString() ?? '',

  has: async (type: string): Promise<boolean> => held.has(type),

  clear(): void {
    held = new Map()
  },
}

async function own(): Promise<void> {
  const { desktop } = platform()
  const { X, root } = desktop
  const [selection, targets] = await Promise.all([atom('CLIPBOARD'), atom('TARGETS')])
  // Nothing is awaited between this check and the assignment, so two writes at once still share
  // one window.
  if (owner === undefined) {
    owner = X.AllocID()
    X.CreateWindow(owner, root, 0, 0, 1, 1, 0, 0, 0, 0, {})
    desktop.listen(owner, (event) => {
      if (event.name === 'SelectionRequest') void serve(event, targets)
    })
  }
  X.SetSelectionOwner(owner, selection)
}

async function serve(request: XEvent, targets: number): Promise<void> {
  const { X } = platform().desktop
  const { requestor, target, selection, time } = request
  const types = new Map(
    await Promise.all([...held].map(async ([name, data]) => [await atom(name), data] as const)),
  )
  const data = types.get(target)
  // Older programs may name no property (0); by convention the target then serves as its name.
  const property = request.property || target
  if (target === targets) {
    X.ChangeProperty(0, requestor, property, X.atoms.ATOM!, 32, [targets, ...types.keys()])
  } else if (data) X.ChangeProperty(0, requestor, property, target, 8, data)
  // Property 0 tells the requestor that it gets nothing; the notice goes out either way, as it
  // waits for one.
  const given = target === targets || data ? property : 0
  X.SendEvent(requestor, 0, 0, {
    name: 'SelectionNotify',
    time,
    requestor,
    selection,
    target,
    property: given,
  })
}

function atom(name: string): Promise<number> {
  return answer((reply) => platform().desktop.X.InternAtom(false, name, reply))
}
