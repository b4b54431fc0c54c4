/** How long pictures may keep the others waiting. */
const patienceMs = 700

/** Settles when every picture under the element can be painted or never will be, and after a while in any case. */
export async function picturesReady(
  root: ParentNode,
  after: (ms: number, run: () => void) => void = (ms, run) => setTimeout(run, ms),
): Promise<void> {
  const pictures = [...root.querySelectorAll('img')]
  if (pictures.length === 0) return
  const late = new Promise<void>((resolve) => after(patienceMs, resolve))
  await Promise.race([Promise.allSettled(pictures.map(async (picture) => picture.decode())), late])
}
