import { join } from 'node:path'
import { TestRunner } from 'vitest'
import { programIn, switchesFor } from '../scripts/runtime.mjs'

/** The real runtime, where `TALLYFIN_RUNTIME=electron` asks for it. */
const program = process.env.TALLYFIN_RUNTIME === 'electron' ? programIn() : undefined
const switches = program ? switchesFor(program) : []

/** What a test can't have on it, and why. */
const lacking = {
  displays: program && 'Xvfb has one display, however many monitors it is divided into',
  streams: switches.includes('--no-sandbox') && 'no stream opens without a sandbox, which root never has',
}

/** Passes the test over where it can't have this. */
export function needs(what: keyof typeof lacking): void {
  const reason = lacking[what]
  if (!reason) return
  console.log(`Passed over on the real runtime: ${reason}.`)
  TestRunner.getCurrentTest()!.context.skip()
}

/** What runs the app's folder. */
export const runtimeCommand: [program: string, ...args: string[]] = program
  ? [program, '-r', join(import.meta.dirname, '../out/host/realRuntime.cjs'), ...switches]
  : [process.execPath]
