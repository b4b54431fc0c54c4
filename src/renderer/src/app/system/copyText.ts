/**
 * Puts text on the clipboard by the page's own copy command, and tells whether it is there. The command works up to
 * five seconds after a click or a key, so there is time to ask the main process for what is copied.
 */
export function copyText(text: string): boolean {
  let isTaken = false
  const give = (event: ClipboardEvent) => {
    event.preventDefault()
    event.stopImmediatePropagation()
    event.clipboardData?.setData('text/plain', text)
    isTaken = event.clipboardData !== null
  }
  window.addEventListener('copy', give, true)
  try {
    return document.execCommand('copy') && isTaken
  } finally {
    window.removeEventListener('copy', give, true)
  }
}
