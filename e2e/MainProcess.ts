import type { ChildProcess } from 'node:child_process'
import type * as Electron from 'electron'
import type { person } from '../host/person'
import type { records } from '../host/records'

/** The runtime's API, what it keeps of things that nobody sees here, and what a person does to those. */
export type Runtime = typeof Electron & { records: typeof records; person: typeof person }

interface Answer {
  value?: unknown
  error?: string
}

const patienceMs = 60_000

/** The line to the app's main process, which runs functions for whoever started it. */
export class MainProcess {
  /** What went wrong in the pages and was caught by nobody. */
  readonly pageErrors: string[] = []
  private readonly calls = new Map<number, (answer: Answer) => void>()
  private lastCall = 0

  constructor(private readonly process: ChildProcess) {
    process.on('message', (answer: (Answer & { id: number }) | { pageError: string }) => {
      if ('pageError' in answer) this.pageErrors.push(answer.pageError)
      else this.calls.get(answer.id)?.(answer)
    })
    process.once('exit', () => {
      for (const settle of this.calls.values()) settle({ error: 'The app has ended.' })
    })
    this.run(tellPageErrors).catch(() => {})
  }

  /** Runs a function there. It sees nothing but what it is given. */
  run<Values extends unknown[], Result>(
    run: (runtime: Runtime, ...values: Values) => Result | Promise<Result>,
    ...values: Values
  ): Promise<Result> {
    this.lastCall += 1
    const id = this.lastCall
    // Made here, so that its stack leads to the test.
    const failure = new Error()
    return new Promise((resolve, reject) => {
      const late = setTimeout(() => settle({ error: 'The main process gives no answer.' }), patienceMs)
      const settle = ({ value, error }: Answer) => {
        clearTimeout(late)
        this.calls.delete(id)
        if (error === undefined) return resolve(value as Result)
        failure.message = error.replace(/^Error: /, '')
        reject(failure)
      }
      this.calls.set(id, settle)
      if (!this.process.connected) return settle({ error: 'The app has ended.' })
      this.process.send(
        { id, code: String(run), values },
        (error) => error && settle({ error: error.message }),
      )
    })
  }
}

function tellPageErrors({ app, webContents }: Runtime): void {
  const tell = (pageError: string) => process.send?.({ pageError })
  const follow = (page: Electron.WebContents) => {
    page.on('console-message', ({ level, message, sourceId, lineNumber }) => {
      // A picture that can't be had is no fault of the page.
      if (level !== 'error' || message.startsWith('Failed to load resource')) return
      tell(sourceId ? `${message}\n    at ${sourceId}:${lineNumber}` : message)
    })
    page.on('preload-error', (_event, path, error) => tell(`${path}: ${error.stack ?? error}`))
  }
  for (const page of webContents.getAllWebContents()) follow(page)
  app.on('web-contents-created', (_event, page) => follow(page))
}
