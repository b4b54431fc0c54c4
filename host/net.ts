import { networkInterfaces } from 'node:os'

export const net = {
  fetch: (input: string | Request, init?: RequestInit): Promise<Response> => fetch(input, init),

  isOnline: (): boolean =>
    Object.values(networkInterfaces()).some((addresses) => addresses?.some(({ internal }) => !internal)),

  get online(): boolean {
    return this.isOnline()
  },
}
