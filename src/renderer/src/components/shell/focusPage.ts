/**
 * Gives the focus to the page that `region` shows: to its heading, so that a screen reader says where it is. From there
 * the keys scroll as from the region, which takes the focus of a page without a heading.
 */
export function focusPage(region: HTMLElement): void {
  const heading = region.querySelector<HTMLElement>('h1')
  ;(heading ?? region).focus({ preventScroll: true })
}
