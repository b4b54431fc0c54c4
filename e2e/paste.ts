/*
 * Asks for the clipboard as a second X client does: a window of its own requests the conversion,
 * the owner writes the data into a property there, and an event tells that it is done.
 */
import type { XEvent } from 'x11'
import { ask, type Screen } from '../scripts/Screen.mjs'

/** What another program gets when it pastes and asks for this type; nothing where the clipboard has none. */
export async function paste({ X, root }: Screen, type: string): Promise<Buffer | undefined> {
  const [clipboard, wanted, place] = await Promise.all(
    ['CLIPBOARD', type, 'PASTED'].map((name) => ask<number>((reply) => X.InternAtom(false, name, reply))),
  )
  const id = X.AllocID()
  X.CreateWindow(id, root, 0, 0, 1, 1, 0, 0, 0, 0, {})
  // Listening starts before the request, or the answer could pass unheard.
  const answer = new Promise<XEvent>((resolve) => {
    const hear = (event: XEvent) => {
      if (event.name !== 'SelectionNotify' || event.requestor !== id) return
      X.off('event', hear)
      resolve(event)
    }
    X.on('event', hear)
  })
  X.ConvertSelection(id, clipboard!, wanted!, place!)
  const { property } = await answer
  // The length is counted in units of four bytes: 16 * 2 ** 18 of them are 16 MiB.
  const wholeMegabytes = 16 * 2 ** 18
  const { data } = await ask<{ data: Buffer }>((reply) =>
    X.GetProperty(0, id, place!, 0, 0, wholeMegabytes, reply),
  )
  X.DestroyWindow(id)
  // A refusal comes with property 0, which stands for None.
  return property ? data : undefined
}
