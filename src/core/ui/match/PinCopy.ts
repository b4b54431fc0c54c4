/** What a pin's control reads. */
export const PinCopy = {
  full: (isPinned: boolean): string =>
    isPinned ? 'Unpin from system tray and score bar' : 'Pin to system tray and score bar',
  title: (isPinned: boolean): string => (isPinned ? 'Unpin' : 'Pin'),
  /** A glyph's name. */
  symbol: (isPinned: boolean): string => (isPinned ? 'pin.slash' : 'pin'),
}
