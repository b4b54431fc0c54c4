/**
 * Gives the browser's names for network errors their numbers, and builds the error for a failed
 * load from them. The prefix is optional: "net::ERR_ABORTED" and "ERR_ABORTED" both give the code
 * ERR_ABORTED and the errno -3.
 */
const codes: Record<string, number> = {
  ERR_FAILED: -2,
  ERR_ABORTED: -3,
  ERR_FILE_NOT_FOUND: -6,
  ERR_TIMED_OUT: -7,
  ERR_ACCESS_DENIED: -10,
  ERR_BLOCKED_BY_CLIENT: -20,
  ERR_CONNECTION_RESET: -101,
  ERR_CONNECTION_REFUSED: -102,
  ERR_CONNECTION_FAILED: -104,
  ERR_NAME_NOT_RESOLVED: -105,
  ERR_INTERNET_DISCONNECTED: -106,
  ERR_ADDRESS_UNREACHABLE: -109,
  ERR_CONNECTION_TIMED_OUT: -118,
  ERR_CERT_AUTHORITY_INVALID: -202,
  ERR_INVALID_URL: -300,
  ERR_UNKNOWN_URL_SCHEME: -302,
}

export interface LoadError extends Error {
  code: string
  errno: number
  url: string
}

/** The error of a page that did not load, from what the browser calls it ("net::ERR_ABORTED"). */
export function loadError(text: string, url: string): LoadError {
  const code = text.replace('net::', '')
  // A text that isn't in the table stays as the code but gets -2, the number of ERR_FAILED, so
  // errno is a number in either case.
  const errno = codes[code] ?? codes.ERR_FAILED!
  return Object.assign(new Error(`${code} (${errno}) loading '${url}'`), { code, errno, url })
}
