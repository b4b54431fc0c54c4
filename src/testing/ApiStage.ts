import { expect } from 'vitest'
import type { ApiContext, ApiShell } from '../main/api/ApiContext'
import { invokeApi } from '../main/api/dispatch'
import { makeApi } from '../main/api/makeApi'
import type { AppEnvironment } from '../main/environment/AppEnvironment'
import type { SeamOverrides, TestSeams } from './seamsOver'
import { TestProgram } from './TestProgram'
import { testSeams } from './testSeams'

type Call = readonly [path: string, ...args: unknown[]]

/** The remote API of a program on a test's own computer, called as a page calls it. */
export class ApiStage {
  readonly program: TestProgram
  readonly seams: TestSeams
  readonly environment: AppEnvironment
  readonly logged: string[] = []
  /** What the windows, the sounds and the browser were told, in order: "openApp {...}". */
  readonly told: string[] = []
  /** What they answer. */
  readonly shell: Partial<ApiShell> = {}
  private readonly api: ReturnType<typeof makeApi>

  constructor(context: Partial<ApiContext> = {}, overrides?: SeamOverrides) {
    this.seams = testSeams(overrides)
    this.program = new TestProgram(this.seams)
    this.environment = this.program.environment
    // No sync runs beside the calls.
    this.environment.syncEngine.handleWillSleep()
    const log = (line: string) => void this.logged.push(line)
    this.api = makeApi({ env: this.environment, shell: this.recordingShell(), log, ...context })
  }

  get settings() {
    return this.environment.settingsStore.settings
  }

  get follows() {
    return this.environment.followStore.state
  }

  /** Arguments travel by copy. */
  call(...[path, ...args]: Call): Promise<unknown> {
    return invokeApi(this.api, path, structuredClone(args))
  }

  /** Every call fails with its words, and leaves no trace. */
  async expectRefusals(refusals: Readonly<Record<string, readonly Call[]>>): Promise<void> {
    const before = [this.settings, this.follows, this.told.length]
    const answers = Object.entries(refusals).flatMap(([what, calls]) =>
      calls.map(async (call) => [call, await this.call(...call).catch(({ message }) => message), what]),
    )
    for (const [call, answer, what] of await Promise.all(answers)) {
      expect(answer, JSON.stringify(call)).toBe(`Tallyfin refused ${what}.`)
    }
    expect([this.settings, this.follows, this.told.length]).toEqual(before)
  }

  private recordingShell(): ApiShell {
    const run = (name: keyof ApiShell, args: unknown[]) => {
      this.told.push([name, ...args.map((value) => JSON.stringify(value))].join(' ').trim())
      return (this.shell[name] as ((...args: unknown[]) => unknown) | undefined)?.(...args)
    }
    const member =
      (_: object, name: keyof ApiShell) =>
      (...args: unknown[]) =>
        run(name, args)
    return new Proxy({} as ApiShell, { get: member as never })
  }
}
