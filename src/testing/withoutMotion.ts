/**
 * Menus and dialogs come and go at once. The tests' stand-in for a page can't end an animation whose element has
 * gone, and would fail the test file for it.
 */
export function withoutMotion(): void {
  const { Element } = globalThis as unknown as { Element: { prototype: object } }
  Object.assign(Element.prototype, { animate: undefined })
}
