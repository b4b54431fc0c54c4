import { prefixCharacters } from '../../text/characters'

/** Beside a scene, "BV" for "Bo van Ely": the first letters of the first two words. Avatars go by `initials`. */
export const Initials = {
  make(name: string): string {
    const [first, second] = name.split(/[^\p{L}\p{N}]+/u).filter((word) => word !== '')
    if (first === undefined) return '?'
    const letters =
      second === undefined
        ? prefixCharacters(first, 2)
        : prefixCharacters(first, 1) + prefixCharacters(second, 1)
    return letters.toUpperCase()
  },
}
