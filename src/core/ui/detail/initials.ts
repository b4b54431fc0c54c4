import { prefixCharacters } from '../../text/characters'

/** "BS" for "Bukayo Saka", "RO" for "Rodri": the first letters of the first and the last name. */
export function initials(name: string): string {
  const words = name.split(/\s+/).filter(Boolean)
  const [first, last] = [words[0], words.at(-1)]
  if (first === undefined || last === undefined) return '?'
  const letters =
    words.length === 1 ? prefixCharacters(first, 2) : prefixCharacters(first, 1) + prefixCharacters(last, 1)
  return letters.toUpperCase()
}
