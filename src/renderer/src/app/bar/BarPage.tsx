/*
 * Draws the score bar's window and passes on what the pointer does there. The outermost element
 * and the window feed one BarPress, which tells clicks from drags, while Bar chooses between the
 * offer, the match and nothing. The two meet after a resize: Bar then has the page swallow the
 * click that follows, since the grip runs its own gesture apart from that press.
 */
import { type MouseEvent, type PointerEvent, useEffect, useRef, useState } from 'react'
import { ShieldControls } from '../../../../core/shield/ShieldControls'
import { BarOffer } from '../../components/bar/BarOffer'
import { ScoreBarFrame } from '../../components/bar/ScoreBarFrame'
import type { PlateMatch } from '../../components/plate/PlateMatch'
import { Announcer } from '../Announcer'
import { api, send } from '../bridge'
import { useSnapshot } from '../snapshot/useSnapshot'
import { useLastKnown } from '../useLastKnown'
import styles from './BarPage.module.css'
import { BarPress } from './BarPress'
import { useBarMatch } from './useBarMatch'
import { useBarMessages, useIntro } from './useBarMessages'
import { useBarScale } from './useBarScale'

/** The score bar's window. Whatever is done here is told to the main process, and nothing changes but by its word. */
export function BarPage() {
  useBarScale()
  const { covered, chrome } = useBarMessages()
  const isOffering = useSnapshot(({ scoreBar }) => scoreBar.offer)
  const press = useBarPress()

  const openMenu = (event: MouseEvent) => {
    // The browser's own menu is kept away even during an offer, when no other takes its place.
    event.preventDefault()
    if (!isOffering) send(api.bar.showMenu())
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the whole window is what is dragged.
    <div className={styles.page} onContextMenu={openMenu} {...press.listeners}>
      <Bar {...{ covered, chrome, isOffering }} onResized={press.swallowNextClick} />
      <Announcer />
    </div>
  )
}

interface BarProps extends Pick<ReturnType<typeof useBarMessages>, 'covered' | 'chrome'> {
  isOffering: boolean
  onResized: () => void
}

/** What it knows of its match and its grip outlives an offer. */
function Bar({ covered, chrome, isOffering, onResized }: BarProps) {
  // All hooks run before the early returns below, since React needs the same ones in the same
  // order on each render.
  const match = useShownMatch(covered)
  const { mode, kept } = useSnapshot(({ scoreBar }) => scoreBar)
  const watchLaterOn = useSnapshot(
    ({ settings }) => match !== undefined && ShieldControls.isOn({ kind: 'event', id: match.id }, settings),
  )
  const showGrip = useIntro(chrome)
  if (isOffering) return <BarOffer onShowThisTime={() => send(api.bar.showThisTime())} onHover={hover} />
  if (!match) return null
  return (
    <ScoreBarFrame
      match={match}
      covered={covered}
      onOpen={() => send(api.bar.open())}
      onHide={() => send(api.bar.hide())}
      onKeep={mode === 'moments' ? () => send(api.bar.keep()) : undefined}
      kept={kept}
      onWatchLater={() => send(api.bar.watchLater())}
      watchLaterOn={watchLaterOn}
      showGrip={showGrip}
      onHover={hover}
      grip={chrome?.grip}
      onResizeStart={() => send(api.bar.resizeStart())}
      onResizeMove={() => send(api.bar.resizeMove())}
      onResizeEnd={() => {
        // Must be set before the browser's click arrives, or letting go of the grip over the plate
        // would open the match.
        onResized()
        send(api.bar.resizeEnd())
      }}
    />
  )
}

/** Under a scene the last match stays, also when the bar has nothing more to show. */
function useShownMatch(covered: boolean): PlateMatch | undefined {
  const match = useBarMatch()
  // Followed also while nothing covers the bar, so that a scene finds a match to keep.
  const last = useLastKnown(match)
  return covered ? last : match
}

function hover(isInside: boolean): void {
  send(api.bar.hover(isInside))
}

function useBarPress() {
  const page = useRef<HTMLDivElement>(null)
  // One BarPress for the life of the page, since a press spans many renders. The callbacks read
  // page.current only when called; at the first render it is still null.
  const [press] = useState(
    () =>
      new BarPress({
        hasCapture: (id) => page.current?.hasPointerCapture(id) === true,
        capture: (id) => page.current?.setPointerCapture(id),
        release: (id) => page.current?.releasePointerCapture(id),
        dragStart: () => send(api.bar.dragStart()),
        dragMove: () => send(api.bar.dragMove()),
        dragEnd: () => send(api.bar.dragEnd()),
        recovered: () => send(api.bar.dragLost()),
      }),
  )
  const [listeners] = useState(() => ({
    ref: page,
    // Runs in the capture phase, before anything inside hears the press. A swallow whose click
    // never came would otherwise eat the click of this new press.
    onPointerDownCapture: () => press.clearSwallow(),
    onPointerDown(event: PointerEvent) {
      // Other buttons start no press, so a right click opens the menu without a drag.
      if (event.button === 0) press.down(event)
    },
    onLostPointerCapture(event: PointerEvent) {
      // The grip's own capture is lost through here too.
      if (event.target === event.currentTarget) press.lostCapture(event.pointerId)
    },
    onClickCapture(event: MouseEvent) {
      // True for a click that ends a drag or a resize. Stopped in the capture phase, it never
      // reaches the button under the pointer.
      if (!press.click()) return
      event.preventDefault()
      event.stopPropagation()
    },
  }))
  // A quick pointer has left the bar, and so every element, before it is heard to move.
  useEffect(() => {
    // Passed whole as the options, of which addEventListener reads the signal, so one abort
    // removes all three listeners.
    const stop = new AbortController()
    const end = () => press.up()
    addEventListener('pointermove', (event) => press.move(event), stop)
    // No pointer id is handed on: whichever pointer is released, the press ends.
    addEventListener('pointerup', end, stop)
    addEventListener('pointercancel', end, stop)
    return () => stop.abort()
  }, [press])
  return { listeners, swallowNextClick: () => press.swallowNextClick() }
}
