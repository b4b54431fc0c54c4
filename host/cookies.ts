/*
 * Carries cookies between HTTP headers and the browser's own store, in both directions. One
 * function picks the stored cookies that fit a URL and joins them into a header value; the other
 * parses Set-Cookie lines and stores them all in one call.
 */
import { platform } from './platform'

interface Cookie {
  name: string
  value: string
  domain: string
  path: string
  secure: boolean
}

/** The cookies of the default session that go with a request, as its header has them. */
export async function cookiesFor(url: string): Promise<string> {
  const { protocol, hostname, pathname } = new URL(url)
  const { cookies } = await platform().browser.root.send<{ cookies: Cookie[] }>('Storage.getCookies')
  // A domain with a leading dot also covers subdomains: ".a.example.com" ends with ".example.com".
  // The closing slashes let "/app" match "/app/x" but not "/apple".
  const goesWith = ({ domain, path, secure }: Cookie) =>
    (domain.startsWith('.') ? `.${hostname}`.endsWith(domain) : hostname === domain) &&
    `${pathname}/`.startsWith(path.replace(/\/?$/, '/')) &&
    (!secure || protocol === 'https:')
  return cookies
    .filter(goesWith)
    .map(({ name, value }) => `${name}=${value}`)
    .join('; ')
}

/** Keeps what an answer has set, on disk where it isn't for this run alone. */
export async function keepCookies(url: string, lines: readonly string[]): Promise<void> {
  if (lines.length === 0) return
  const cookies = lines.map((line) => {
    const [pair = '', ...attributes] = line.split(';')
    const given = Object.fromEntries(
      attributes.map((attribute) => {
        const [name = '', value = ''] = attribute.split('=')
        return [name.trim().toLowerCase(), value.trim()]
      }),
    )
    const { domain, path, expires, 'max-age': age } = given
    // Max-Age goes before Expires. With neither, the date is NaN, which is falsy, so no `expires`
    // is sent and the cookie lasts for the session.
    const end = age === undefined ? Date.parse(expires ?? '') : Date.now() + Number(age) * 1000
    const equals = pair.indexOf('=')
    return {
      url,
      name: pair.slice(0, equals).trim(),
      value: pair.slice(equals + 1).trim(),
      ...(domain && { domain }),
      ...(path && { path }),
      ...(end && { expires: end / 1000 }),
      secure: 'secure' in given,
      httpOnly: 'httponly' in given,
    }
  })
  await platform().browser.root.send('Storage.setCookies', { cookies })
}
