import { Memo } from '../base/Memo'
import { characterCount, prefixCharacters } from '../text/characters'
import { foldDiacritics } from '../text/foldDiacritics'

/** Words that don't count in a team's name. */
const clubForms = new Set([
  'FC',
  'AFC',
  'CF',
  'SC',
  'AC',
  'SV',
  'FK',
  'CD',
  'AS',
  'SS',
  'US',
  'SK',
  'BK',
  'IF',
])

/** Lists ask for the key of every name on every draw. */
const keys = new Memo<string, string>(20_000)

/** How a team's name becomes the key that names are matched by, and its code of three letters. */
export const ShortName = {
  normalisedWords(name: string, digits = true): string[] {
    const separators = digits ? /[^\p{L}\p{N}]+/u : /[^\p{L}]+/u
    const words = foldDiacritics(name)
      .toUpperCase()
      .split(separators)
      .filter((word) => word !== '')
    const kept = words.filter((word) => !clubForms.has(word))
    return kept.length > 0 ? kept : words
  },

  /** "barcelona" for "FC Barcelona" and for "Barcelona". */
  key: (name: string): string =>
    keys.value(name, () => ShortName.normalisedWords(name).join(' ').toLowerCase()),

  /** "ARS" for "Arsenal", "RMA" for "Real Madrid". */
  abbreviate(name: string): string {
    const words = ShortName.normalisedWords(name, false)
    const first = words[0]
    const last = words.at(-1)
    if (first === undefined || last === undefined) return name.toUpperCase()
    if (words.length === 1) return prefixCharacters(first, 3)
    return prefixCharacters(first, 1) + prefixCharacters(last, 2)
  },

  /** What fits a badge: a short name of up to four characters, else the code of the full name. */
  badge: (shortName: string, name: string): string =>
    characterCount(shortName) <= 4 ? shortName : ShortName.abbreviate(name),
}
