import type { FromPage } from '../pageMessages'

/** Keys by which a browser would leave, reload or zoom the page, or open something of its own. */
const withControl = new Set([
  ...'TNWRFGPSOUJHLDEK+-=0123456789'.toLowerCase(),
  'tab',
  'f4',
  'pageup',
  'pagedown',
])
const withAlt = new Set(['arrowleft', 'arrowright', 'home', 'd', 'e', 'f'])
const alone = new Set(['f1', 'f3', 'f5', 'f6', 'f7', 'f10', 'f11', 'f12'])

/** Keeps from the person what only a browser does: its keys, its context menu, its zoom by the wheel. */
export function stopBrowserHabits(say: (...message: FromPage) => void): void {
  afterThePage('contextmenu', (event) => event.preventDefault())
  afterThePage('keydown', (event) => {
    if (isBrowserKey(event)) event.preventDefault()
  })
  window.addEventListener(
    'keydown',
    ({ key, code, ctrlKey: control, shiftKey: shift, altKey: alt, repeat: isAutoRepeat }) =>
      say('key', { type: 'keyDown', key, code, control, shift, alt, meta: false, isAutoRepeat }),
    true,
  )
  window.addEventListener(
    'wheel',
    (event) => {
      if (!event.ctrlKey) return
      event.preventDefault()
      say('zoom', event.deltaY < 0 ? 'in' : 'out')
    },
    { capture: true, passive: false },
  )
}

function isBrowserKey({ key, ctrlKey, altKey }: KeyboardEvent): boolean {
  return (ctrlKey ? withControl : altKey ? withAlt : alone).has(key.toLowerCase())
}

/** Adds the listener as the event comes, so that it runs after those the page has added. */
function afterThePage<Name extends keyof WindowEventMap>(
  name: Name,
  listener: (event: WindowEventMap[Name]) => void,
): void {
  window.addEventListener(name, () => window.addEventListener(name, listener, { once: true }), true)
}
