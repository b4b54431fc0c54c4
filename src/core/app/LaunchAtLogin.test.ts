/*
 * Runs LaunchAtLogin.apply against a fake login-item service that starts in a chosen status. The
 * fake logs the calls that act on the system, so each case checks both the outcome and which calls
 * led to it, in order. Status queries are not logged.
 */
import { expect, it } from 'vitest'
import type { LoginItemService, LoginStatus } from '../desktop/LoginItemService'
import { LaunchAtLogin } from './LaunchAtLogin'

/** Refuses, as the system does, to register what is registered or to remove what is not there. */
class FakeLoginItems implements LoginItemService {
  readonly calls: string[] = []
  constructor(
    private current: LoginStatus,
    private readonly afterRegister: LoginStatus | Error = 'enabled',
  ) {}
  status = () => this.current
  register() {
    // Logged before anything can throw, so a refused registration still shows up in the calls.
    this.calls.push('register')
    if (this.afterRegister instanceof Error) throw this.afterRegister
    if (this.current === 'enabled' || this.current === 'requiresApproval') throw new Error('already there')
    this.current = this.afterRegister
  }
  unregister() {
    this.calls.push('unregister')
    this.current = 'notRegistered'
  }
  openLoginItemsSettings() {
    this.calls.push('settings')
  }
}

const refusal = new Error('Start with Windows is not available in a development run.')
const approval = { kind: 'needsApproval', message: 'Approve Tallyfin in Settings, Apps, Startup.' }
const applied = { kind: 'applied' }

// A start that is already as wanted makes no register or unregister call. With requiresApproval
// and on, the item counts as registered, so apply goes straight to opening the settings.
it.each([
  { from: 'enabled', on: true, calls: [], outcome: applied },
  { from: 'notRegistered', on: false, calls: [], outcome: applied },
  { from: 'notFound', on: true, calls: ['register'], outcome: applied },
  { from: 'requiresApproval', on: true, calls: ['settings'], outcome: approval },
  { from: 'requiresApproval', on: false, calls: ['unregister'], outcome: applied },
  {
    from: 'notRegistered',
    on: true,
    next: 'requiresApproval',
    calls: ['register', 'settings'],
    outcome: approval,
  },
  {
    from: 'notRegistered',
    on: true,
    next: refusal,
    calls: ['register'],
    outcome: { kind: 'failed', message: refusal.message },
  },
] as const)('switching from $from to $on gives $outcome.kind', ({ from, on, calls, outcome, ...rest }) => {
  // An undefined second argument brings in the default, so register then leads to 'enabled'.
  const service = new FakeLoginItems(from, 'next' in rest ? rest.next : undefined)
  expect(LaunchAtLogin.apply(service, on)).toEqual(outcome)
  expect(service.calls).toEqual(calls)
})
