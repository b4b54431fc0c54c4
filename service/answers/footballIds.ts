/** What the second source of football data adds to the numbers of the first. */
const distance = 100_000

/** A text with every football id in it as the source of that generation numbers it. */
export function withFootballIdsOf(generation: number, text: string): string {
  return generation === 2 ? moved(text, distance) : text
}

/** A request's text with the football ids of the first source. */
export function withFirstFootballIds(generation: number, text: string): string {
  return generation === 2 ? moved(text, -distance) : text
}

function moved(text: string, by: number): string {
  return text.replace(/\bfb:(tm|lg|pl|m):(\d+)/g, (_, kind, number) => `fb:${kind}:${Number(number) + by}`)
}
