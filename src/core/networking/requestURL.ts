/** One name and value of a query. Their order is part of a request's identity. */
export interface QueryItem {
  name: string
  value: string
}

/** The base with a path appended, whether or not either brings a slash. */
export function joinPath(baseURL: string, path: string): string {
  const segments = path.split('/').filter((segment) => segment !== '')
  return `${baseURL.replace(/\/+$/, '')}/${segments.map(encodePathSegment).join('/')}`
}

/** "?" and the items, or nothing without any. */
export function queryString(items: readonly QueryItem[]): string {
  const pairs = items.map(({ name, value }) => `${encodeQueryComponent(name)}=${encodeQueryComponent(value)}`)
  return pairs.length > 0 ? `?${pairs.join('&')}` : ''
}

/** Whether an address can hold the id: others would reach another route. */
export function fitsPath(id: string): boolean {
  return !id.includes('/') && id !== '' && id !== '.' && id !== '..'
}

/** Ids stay readable: "fb:tm:42" is left as it is. */
export function encodePathSegment(segment: string): string {
  return encodeExcept(segment, /%(?:2[1467-9ABC]|3[ABD]|40)/g)
}

/** A plus is encoded, so that it doesn't arrive as a space; the commas between ids are not. */
export function encodeQueryComponent(text: string): string {
  return encodeExcept(text, /%(?:2[1478-9ACF]|3[ABF]|40)/g)
}

function encodeExcept(text: string, kept: RegExp): string {
  // Half of a surrogate pair has no bytes of its own, and the platform would refuse the whole text.
  const wellFormed = text.replace(/\p{Surrogate}/gu, '\ufffd')
  return encodeURIComponent(wellFormed).replace(kept, decodeURIComponent)
}
