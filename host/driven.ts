import { person } from './person'
import { records } from './records'

interface Request {
  id: number
  /** A function of the API and the values, as text. */
  code: string
  values: unknown[]
}

/** The process that started the app with a channel to it, as tests do, may run functions in it. The app ends with it. */
export function obeyParent(electron: { app: { quit(): void } }): void {
  if (!process.send) return
  process.once('disconnect', () => electron.app.quit())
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
