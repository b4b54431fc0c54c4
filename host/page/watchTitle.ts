/** Tells the page's title whenever it changes. */
export function watchTitle(tell: (title: string) => void): void {
  // A page that never has a title tells nothing.
  let told = ''
  const check = () => {
    if (document.title === told) return
    told = document.title
    tell(told)
  }
  // The script starts before the document is parsed, when there may be no head to observe.
  document.addEventListener('DOMContentLoaded', () => {
    check()
    new MutationObserver(check).observe(document.head, {
      subtree: true,
      childList: true,
      characterData: true,
    })
  })
}
