import { app } from './app'
import { answer } from './desktop/Desktop'
import * as electron from './electron'
import { person } from './person'
import { platform } from './platform'
import { followRecords, records } from './records'

interface Request {
  id: number
  /** A function of the API and the values, as text. */
  code: string
  values: unknown[]
}

/** The process that started the app with a channel to it, as tests do, may run functions in it. The app ends with it. */
export function obeyParent(): void {
  if (!process.send) return
  process.once('disconnect', () => app.quit())
  process.on('message', async ({ id, code, values }: Request) => {
    const reply = await Promise.resolve()
      .then(() => new Function(`return (${code})`)()({ ...electron, records, person }, ...values))
      .then(
        (value: unknown) => ({ id, value }),
        (error: unknown) => ({
          id,
          error: error instanceof Error ? (error.stack ?? error.message) : String(error),
        }),
      )
    process.send?.(reply)
  })
}

/** The name of the display's own property that says what `records.text()` says, for programs that look on. */
const propertyName = '_TALLYFIN_RECORDS'

export async function publishRecords(): Promise<void> {
  await app.whenReady()
  const { X, root, atoms } = platform().desktop
  const property = await answer<number>((reply) => X.InternAtom(false, propertyName, reply))
  const publish = (text: string) =>
    X.ChangeProperty(0, root, property, atoms.UTF8_STRING, 8, Buffer.from(text))
  followRecords(publish)
  publish(records.text())
}
