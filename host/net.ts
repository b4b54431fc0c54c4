import { networkInterfaces } from 'node:os'
import { cookiesFor, keepCookies } from './cookies'

export const net = {
  /** The cookies of the default session go with it, and are kept, unless it is sent without credentials. */
  async fetch(input: string | Request, init?: RequestInit): Promise<Response> {
    const request = new Request(input, init)
    if (request.credentials === 'omit') return fetch(request)
    const cookies = await cookiesFor(request.url)
    if (cookies) request.headers.set('cookie', cookies)
    const answer = await fetch(request)
    await keepCookies(answer.url, answer.headers.getSetCookie())
    return answer
  },

  isOnline: (): boolean =>
    Object.values(networkInterfaces()).some((addresses) => addresses?.some(({ internal }) => !internal)),

  get online(): boolean {
    return this.isOnline()
  },
}
