import { ask, type Screen } from '../scripts/Screen.mjs'

const atom = 4
const bits = 32
const viewable = 2

/** Another program's window that fills the monitor at this point. Gives back the function that closes it. */
export async function openFullScreenWindow({ X, root }: Screen, { x, y } = { x: 0, y: 0 }) {
  const atomOf = (name: string) => ask<number>((reply) => X.InternAtom(false, name, reply))
  const isShown = async (id: number) => {
    const { mapState } = await ask<{ mapState: number }>((reply) => X.GetWindowAttributes(id, reply))
    return mapState === viewable
  }
  const id = X.AllocID()
  X.CreateWindow(id, root, x, y, 200, 200, 0, 0, 0, 0, { backgroundPixel: 0x304050 })
  const state = Buffer.alloc(4)
  state.writeUInt32LE(await atomOf('_NET_WM_STATE_FULLSCREEN'))
  X.ChangeProperty(0, id, await atomOf('_NET_WM_STATE'), atom, bits, state)
  X.MapWindow(id)
  // The window manager shows it a little later.
  while (!(await isShown(id))) await new Promise((resolve) => setTimeout(resolve, 20))
  return () => X.DestroyWindow(id)
}
