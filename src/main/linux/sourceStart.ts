import { homedir } from 'node:os'
import { dataFolderOverride, xdgFolder } from '../paths'
import { type DisplayFacts, displaySwitchRelaunch, readDisplayChoice, relaunchDecision } from './display'

/** With this code a program from the source ends when it wants to be started again, on the display server chosen now. */
export const startAgainCode = 75

/** The arguments with which the installed program would start itself again, were it started with these. */
export function sourceArguments(
  given: readonly string[],
  environment: DisplayFacts['environment'],
  workingDirectory: string,
): readonly string[] {
  const config = xdgFolder('XDG_CONFIG_HOME', environment, homedir())
  const choice = readDisplayChoice(dataFolderOverride(given, false, config, workingDirectory)!)
  const facts = { platform: 'linux', args: ['', ...given], environment, choice }
  const decision = relaunchDecision(facts, '', undefined)
  return decision.kind === 'relaunch' ? decision.args : given
}

/** What is left of them once the program has ended with that code. */
export function nextArguments(given: readonly string[]): readonly string[] {
  return displaySwitchRelaunch(['', ...given], '', undefined).args
}
