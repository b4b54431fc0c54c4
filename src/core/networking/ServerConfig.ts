/** The service's web site, whose pages a share names. The service itself answers there too. */
export const siteDomain = 'tallyfin.example'

const production = `https://${siteDomain}`
const development = 'http://127.0.0.1:8787'

/** Where the service is. */
export interface ServerConfig {
  /** Without a slash at its end; a path after the host stays part of every request. */
  baseURL: string
}

export const ServerConfig = {
  fallbackFor: (isDevelopment: boolean): string => (isDevelopment ? development : production),

  /** A value that no request could be sent to is reported: it would show only as network errors otherwise. */
  make(
    value: string | undefined,
    isDevelopment: boolean,
    onRejected?: (rejected: string, fallback: string) => void,
  ): ServerConfig {
    const baseURL = (value ?? '').trim().replace(/\/+$/, '')
    if (isUsable(baseURL)) return { baseURL }
    const fallback = ServerConfig.fallbackFor(isDevelopment)
    if (baseURL !== '') onRejected?.(baseURL, fallback)
    return { baseURL: fallback }
  },
}

function isUsable(text: string): boolean {
  if (!/^https?:\/\/[^\s\\]/i.test(text) || /\s/.test(text)) return false
  try {
    return new URL(text).hostname !== ''
  } catch {
    return false
  }
}
