import type { DragPhase, FromPage } from '../pageMessages'

/** Lets the person move the window by the parts of the page that are marked as its drag region. */
export function watchDragRegions(say: (...message: FromPage) => void): void {
  let dragging = false
  const claim = (event: MouseEvent) => {
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  const tell = (phase: DragPhase, event: MouseEvent) => say('drag', phase, event.screenX, event.screenY)
  window.addEventListener(
    'mousedown',
    (event) => {
      if (event.button !== 0 || !inDragRegion(event.target)) return
      claim(event)
      dragging = event.detail < 2
      tell(dragging ? 'start' : 'double', event)
    },
    true,
  )
  window.addEventListener(
    'mousemove',
    (event) => {
      if (!dragging) return
      claim(event)
      if (event.buttons & 1) tell('move', event)
      else dragging = false
    },
    true,
  )
  window.addEventListener(
    'mouseup',
    (event) => {
      if (dragging) claim(event)
      dragging = false
    },
    true,
  )
}

/** The nearest marked element decides; one marked `no-drag` takes its clicks itself. */
function inDragRegion(target: EventTarget | null): boolean {
  for (let element = target instanceof Element ? target : null; element; element = element.parentElement) {
    const region = getComputedStyle(element).getPropertyValue('-webkit-app-region')
    if (region === 'drag') return true
    if (region === 'no-drag') return false
  }
  return false
}
