import { warnOfMissing } from './missing'
import { record } from './records'

/** Schemes of the app's own, which no page here can load. */
export const protocol = {
  registerSchemesAsPrivileged: (schemes: object[]): void =>
    record('protocol.registerSchemesAsPrivileged', schemes),
  handle: (scheme: string, _handler: unknown): void => warnOfMissing(`scheme "${scheme}" of the app's own`),
  unhandle: (scheme: string): void => record('protocol.unhandle', scheme),
  isProtocolHandled: (_scheme: string): boolean => false,
}
