const prefixes: ReadonlySet<string> = new Set(['fc', 'afc', 'cf', 'sc', 'ac', 'as', 'the', 'team'])

/** The letter that stands for a name: "B" for "FC Barcelona". */
export function monogram(name: string): string {
  const words = name.split(/\s+/).filter(Boolean)
  const word = words.find((each) => !prefixes.has(each.toLowerCase())) ?? words[0]
  return [...(word ?? '?')][0]!.toUpperCase()
}
