import type { EventEmitter } from 'node:events'
import { warnOfMissing } from '../missing'
import { preventable } from '../preventable'
import type { Session } from './Chromium'

/** Answers what the browser would ask the person. A page that refuses to go stays, unless the app overrules it. */
export function followDialogs(line: Session, events: EventEmitter): void {
  let isStaying = false
  line.on<{ type: string }>('Page.javascriptDialogOpening', ({ type }) => {
    const isAboutLeaving = type === 'beforeunload'
    if (isAboutLeaving) isStaying = preventable(events, 'will-prevent-unload')
    else warnOfMissing(`message box for a page's ${type}()`)
    line.tell('Page.handleJavaScriptDialog', { accept: isAboutLeaving && !isStaying })
  })
  line.on('Page.javascriptDialogClosed', async () => {
    if (!isStaying) return
    isStaying = false
    // Only once the page has gone on can it be asked to close again.
    await line.send('Runtime.evaluate', { expression: '0' }).catch(() => {})
    events.emit('-stays')
  })
}
