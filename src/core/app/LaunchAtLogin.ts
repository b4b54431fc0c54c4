import type { LoginItemService } from '../desktop/LoginItemService'

export type LaunchOutcome = { kind: 'applied' } | { kind: 'needsApproval' | 'failed'; message: string }

/** Turns the start at sign-in on and off. */
export const LaunchAtLogin = {
  approvalMessage: 'Approve Tallyfin in Settings, Apps, Startup.',

  /** Registered, approved or not. */
  isRegistered: (service: LoginItemService): boolean =>
    ['enabled', 'requiresApproval'].includes(service.status()),

  /** The service refuses what is so already, and the person may have changed it in the system meanwhile. */
  setEnabled(service: LoginItemService, on: boolean): void {
    if (LaunchAtLogin.isRegistered(service) === on) return
    if (on) service.register()
    else service.unregister()
  },

  apply(service: LoginItemService, on: boolean): LaunchOutcome {
    try {
      LaunchAtLogin.setEnabled(service, on)
    } catch (error) {
      return { kind: 'failed', message: (error instanceof Error && error.message) || String(error) }
    }
    if (!on || service.status() !== 'requiresApproval') return { kind: 'applied' }
    service.openLoginItemsSettings()
    return { kind: 'needsApproval', message: LaunchAtLogin.approvalMessage }
  },
}
