import { spawn } from 'node:child_process'
import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { LinuxDisplay } from '../../shared/SystemInfo'
import { exitArgument, isTallyfinLink, withoutQuotes } from '../launch/LaunchTarget'
import { inPersonsEnvironment } from './personsEnvironment'

/** Whether the person chose to run Tallyfin as a Wayland app, which has no score bar. */
export interface DisplayChoice {
  wayland: boolean
}

export const displayChoiceFile = 'display.json'
export const ozoneX11Argument = '--ozone-platform=x11'
export const ozoneWaylandArgument = '--ozone-platform=wayland'
const ozonePrefix = '--ozone-platform='

/** What the rules about display servers read. `args` begins with the executable. */
export interface DisplayFacts {
  platform: string
  args: readonly string[]
  environment: Readonly<Record<string, string | undefined>>
  choice: DisplayChoice
}

export type RelaunchDecision =
  { kind: 'stay'; reason: string } | { kind: 'relaunch'; execPath: string; args: string[] }

export function readDisplayChoice(dataFolder: string): DisplayChoice {
  try {
    const choice = JSON.parse(readFileSync(join(dataFolder, displayChoiceFile), 'utf8'))
    return { wayland: choice?.wayland === true }
  } catch {
    return { wayland: false }
  }
}

export function writeDisplayChoice(dataFolder: string, { wayland }: DisplayChoice): void {
  writeFileSync(join(dataFolder, displayChoiceFile), JSON.stringify({ wayland }))
}

/** In a Wayland session the program runs under X11, which alone can place the score bar. */
export function relaunchDecision(
  { platform, args, environment, choice }: DisplayFacts,
  executable: string,
  appImage: string | undefined,
): RelaunchDecision {
  const stay = (reason: string): RelaunchDecision => ({ kind: 'stay', reason })
  const relaunch = (line: string[]): RelaunchDecision => ({
    kind: 'relaunch',
    execPath: appImage ?? executable,
    args: line,
  })
  const rest = args.slice(1)
  const server = displayServerArgument(args)
  if (platform !== 'linux') return stay('not Linux')
  if (switches(args).includes(exitArgument)) {
    return stay('this process only hands its line to a running Tallyfin')
  }
  if (environment.TALLYFIN_WAYLAND === '1') return stay('TALLYFIN_WAYLAND is set')
  if (!isWaylandSession(environment)) return stay('not a Wayland session')
  if (choice.wayland) {
    // The menu entry and the autostart file go on naming X11 after the person has chosen.
    return server === ozoneX11Argument
      ? relaunch(rest.with(rest.indexOf(server), ozoneWaylandArgument))
      : stay('run as a Wayland app is on')
  }
  if (server !== undefined) return stay('the command line names a display server')
  if (!environment.DISPLAY) return stay('no X11 display to use')
  return relaunch([ozoneX11Argument, ...rest])
}

/** Whether this process is a client of Wayland itself. */
export function nativeWayland({ platform, args, environment }: Omit<DisplayFacts, 'choice'>): boolean {
  if (platform !== 'linux') return false
  const server = displayServerArgument(args)
  return server === undefined ? isWaylandSession(environment) : server === ozoneWaylandArgument
}

export function linuxDisplayOf(facts: DisplayFacts): LinuxDisplay | undefined {
  if (facts.platform !== 'linux') return undefined
  return {
    waylandSession: isWaylandSession(facts.environment),
    nativeWayland: nativeWayland(facts),
    waylandChoice: facts.choice.wayland,
  }
}

type Relaunch = Extract<RelaunchDecision, { kind: 'relaunch' }>

export function relaunchLine({ args }: Relaunch): string {
  const server = args.find((arg) => arg.startsWith(ozonePrefix)) ?? ozoneX11Argument
  return `Display: starting Tallyfin again with ${server}`
}

/** Whether the program was started again; this process then has nothing left to do. */
export function startAgain(decision: Relaunch, log: (message: string) => void): boolean {
  log(relaunchLine(decision))
  try {
    return startBeside(decision, log)
  } catch (error) {
    log(`Display: starting Tallyfin again failed, so it runs as it was started: ${error}`)
    return false
  }
}

/** Starts the program as a process that outlives this one. False when there is none. */
export function startBeside(
  { execPath, args }: Pick<Relaunch, 'execPath' | 'args'>,
  log: (message: string) => void,
): boolean {
  const { TALLYFIN_RELAUNCHED: _, ...environment } = inPersonsEnvironment(() => ({ ...process.env }))
  if (args.includes(ozoneX11Argument)) environment.TALLYFIN_RELAUNCHED = 'x11'
  const child = spawn(execPath, args, { env: environment, detached: true, stdio: 'ignore' })
  child.on('error', (error) => log(`Display: starting Tallyfin again failed: ${error}`))
  if (child.pid === undefined) return false
  child.unref()
  return true
}

/** The restart after the person's choice has changed: the same line without what it asked for once. */
export function displaySwitchRelaunch(
  args: readonly string[],
  executable: string,
  appImage: string | undefined,
): { execPath: string; args: string[] } {
  const once = (arg: string) =>
    arg.startsWith(ozonePrefix) ||
    arg.startsWith('--route=') ||
    arg === '--hidden' ||
    arg === exitArgument ||
    isTallyfinLink(withoutQuotes(arg))
  return { execPath: appImage ?? executable, args: args.slice(1).filter((arg) => !once(arg)) }
}

function isWaylandSession(environment: DisplayFacts['environment']): boolean {
  return environment.XDG_SESSION_TYPE === 'wayland'
}

function displayServerArgument(args: readonly string[]): string | undefined {
  return switches(args).find((arg) => arg.startsWith(ozonePrefix))
}

/** The arguments after the executable, up to the "--" behind which nothing is a switch. */
function switches(args: readonly string[]): readonly string[] {
  const rest = args.slice(1)
  const end = rest.indexOf('--')
  return end < 0 ? rest : rest.slice(0, end)
}
