/** Why a request to the service failed. It is raised as it stands, and isn't an `Error`. */
export type APIError =
  | { kind: 'http'; status: number; code?: string; message?: string }
  | { kind: 'invalidResponse' }
  | { kind: 'decoding'; detail: string }
  /** A network that wants a sign-in first answers for the service, with its own page. */
  | { kind: 'webPage' }
  | { kind: 'transport'; message: string }

const kinds: readonly unknown[] = [
  'http',
  'invalidResponse',
  'decoding',
  'webPage',
  'transport',
] satisfies APIError['kind'][]

export const APIError = {
  http: (status: number, code?: string, message?: string): APIError => ({
    kind: 'http',
    status,
    ...(code !== undefined && { code }),
    ...(message !== undefined && { message }),
  }),
  invalidResponse: { kind: 'invalidResponse' } as APIError,
  decoding: (detail: string): APIError => ({ kind: 'decoding', detail }),
  webPage: { kind: 'webPage' } as APIError,
  transport: (message: string): APIError => ({ kind: 'transport', message }),

  is: (failure: unknown): failure is APIError =>
    typeof failure === 'object' && failure !== null && kinds.includes((failure as { kind?: unknown }).kind),

  /** What the person reads. */
  userMessage(error: APIError): string {
    switch (error.kind) {
      case 'http':
        return `Server error ${error.status}${error.message ? `: ${error.message}` : ''}`
      case 'invalidResponse':
        return 'Invalid server response'
      case 'decoding':
        return `Unreadable server data (${error.detail})`
      case 'webPage':
        return 'This network may want you to sign in first.'
      case 'transport':
        return `Network error: ${error.message}`
    }
  },
}
