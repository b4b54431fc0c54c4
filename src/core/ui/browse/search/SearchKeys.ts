/** The keys of a search field that lead through the rows it found. */
export const SearchKeys = {
  /** The next row to highlight, round and round; the first or the last one to begin with. */
  move(selection: number | undefined, step: number, count: number): number | undefined {
    if (count <= 0) return undefined
    if (selection === undefined) return step < 0 ? count - 1 : 0
    return (((selection + step) % count) + count) % count
  },

  /** A first Escape empties the field, a second closes the window that is nothing but a search. */
  escape: (hasText: boolean): 'clear' | 'close' => (hasText ? 'clear' : 'close'),
}
