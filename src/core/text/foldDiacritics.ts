/** Letters that have no decomposition of their own. */
const baseLetters: Readonly<Record<string, string>> = { ø: 'o', Ø: 'O', ł: 'l', Ł: 'L', đ: 'd', Đ: 'D' }

/** A text without its accents: "é" reads "e" and "ø" reads "o". */
export function foldDiacritics(text: string): string {
  return text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .normalize('NFC')
    .replace(/[øØłŁđĐ]/g, (letter) => baseLetters[letter]!)
}
