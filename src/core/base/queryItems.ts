export interface QueryItem {
  name: string
  /** Absent where the item has no "=". */
  value?: string
}

/** The items of a link's query, in order. */
export function queryItems(link: string): QueryItem[] {
  const query = /\?([^#]*)/.exec(link)?.[1]
  if (!query) return []
  return query.split('&').map((item) => {
    const equals = item.indexOf('=')
    if (equals < 0) return { name: decodePart(item) }
    return { name: decodePart(item.slice(0, equals)), value: decodePart(item.slice(equals + 1)) }
  })
}

/** The value of the first item of that name. */
export function queryValueOf(items: readonly QueryItem[], name: string): string | undefined {
  return items.find((item) => item.name === name)?.value
}

/** Without its percent escapes, or as written where they don't decode. A plus stays a plus. */
export function decodePart(text: string): string {
  return decodeStrictly(text) ?? text
}

export function decodeStrictly(text: string): string | undefined {
  try {
    return decodeURIComponent(text)
  } catch {
    return undefined
  }
}
