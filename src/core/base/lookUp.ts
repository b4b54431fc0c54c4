/** What a plain object holds under a key that came from outside; "constructor" is a key like any other. */
export function lookUp<T>(map: Readonly<Record<string, T>>, key: string): T | undefined {
  return Object.hasOwn(map, key) ? map[key] : undefined
}
