import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { sameValue } from '../../../../core/base/values'
import { BarScene, type BarSceneMessage } from '../../../../shared/BarScene'
import type { Corner, Size } from '../../../../shared/barSizes'

/** What the scene window draws. Without a view it draws nothing. */
export interface BarSceneView {
  /** The bar's row over the bar, the shape grown to the window with the scene, or the shape on its way back. */
  readonly phase: 'rest' | 'open' | 'closing'
  readonly corner: Corner
  readonly inset?: number
  readonly size: Size
  readonly rest: Size
  readonly presentation: ScenePresentation
  /** What the scene clock read when the scene opened. There is no scene at rest. */
  readonly startedAtMs?: number
}

export interface BarSceneDeps {
  /** Tell the main process; both may fail. */
  closed(cycle: number): Promise<unknown>
  started(cycle: number, presentationId: string): Promise<unknown>
  /** Settles once the latest view is on the screen, and soon in any case. */
  painted(): Promise<void>
  /** The scene clock. */
  now(): number
  /** How long the shape takes to close; 0 without motion. */
  closeMs(): number
  after(ms: number, run: () => void): () => void
  onChange(view: BarSceneView | undefined): void
}

type PlacedScene = Extract<BarSceneMessage, { kind: 'play' }>['scene']
type Close = { readonly cycle: number; readonly step: number }

/** How much later than planned a close is taken for done. */
const closeSlackMs = 100

/**
 * Turns the main process's messages into what the scene window draws. Before a scene opens the row stands exactly over
 * the bar, and the main process may move the windows only once it has heard that nothing is drawn.
 */
export class BarSceneSequence {
  private current: BarSceneView | undefined
  private cycle = -1
  /** Rises whenever what still waits has become void. */
  private step = 0
  private closing: Close | undefined
  private cancelClose: (() => void) | undefined

  constructor(private readonly deps: BarSceneDeps) {}

  get view(): BarSceneView | undefined {
    return this.current
  }

  receive(message: BarSceneMessage): void {
    if (message.kind === 'play') this.play(message.cycle, message.scene)
    else if (message.kind === 'refresh') this.refresh(message.cycle, message.scene)
    else if (message.kind === 'end') this.end(message.cycle, message.immediate)
  }

  /** The shape has reached its size. */
  closeTransitionEnded(): void {
    if (this.closing && this.current?.phase === 'closing') this.closeRan(this.closing)
  }

  dispose(): void {
    this.step += 1
    this.stopClose()
  }

  private play(cycle: number, { presentation: wire, ...place }: PlacedScene): void {
    const presentation = BarScene.presentation(wire)
    const shown = this.current && isAt(this.current, place) ? this.current : undefined
    if (shown && cycle === this.cycle && shown.phase !== 'closing') {
      this.replace(shown, presentation)
      return
    }
    this.stopClose()
    this.cycle = cycle
    this.step += 1
    if (shown?.phase === 'closing') this.open({ ...place, phase: 'open', presentation })
    else void this.openOnceAtRest({ ...place, phase: 'rest', presentation })
  }

  /** In place: the same scene goes on, another one starts. A row at rest still opens when it has been painted. */
  private replace(shown: BarSceneView, presentation: ScenePresentation): void {
    const isNew = shown.presentation.entry.id !== presentation.entry.id
    if (shown.phase === 'open' && isNew) this.open({ ...shown, presentation })
    else this.show({ ...shown, presentation })
  }

  private async openOnceAtRest(resting: BarSceneView): Promise<void> {
    const { step } = this
    this.show(resting)
    await this.deps.painted()
    if (step === this.step && this.current?.phase === 'rest') this.open({ ...this.current, phase: 'open' })
  }

  private open(view: BarSceneView): void {
    this.show({ ...view, startedAtMs: this.deps.now() })
    this.deps.started(this.cycle, view.presentation.entry.id).catch(() => {})
  }

  private refresh(cycle: number, scene: PlacedScene): void {
    if (!this.current || cycle !== this.cycle || this.current.phase === 'closing') return
    this.show({ ...this.current, presentation: BarScene.presentation(scene.presentation) })
  }

  private end(cycle: number, immediate: boolean): void {
    const { current } = this
    if (!current) {
      void this.answerClosed({ cycle, step: this.step })
      return
    }
    if (cycle !== this.cycle || (current.phase === 'closing' && !immediate)) return
    this.stopClose()
    this.step += 1
    const close = { cycle, step: this.step }
    const closeMs = this.deps.closeMs()
    if (immediate || current.phase === 'rest') this.clear(close)
    else if (closeMs <= 0) this.closeRan(close)
    else {
      this.closing = close
      this.cancelClose = this.deps.after(closeMs + closeSlackMs, () => this.closeRan(close))
      this.show({ ...current, phase: 'closing' })
    }
  }

  /** The row rests over the bar again, so that nothing is seen of how it goes. */
  private async closeRan(close: Close): Promise<void> {
    if (close.step !== this.step) return
    this.stopClose()
    if (!this.current) return
    const { startedAtMs, ...resting } = this.current
    this.show({ ...resting, phase: 'rest' })
    await this.deps.painted()
    if (close.step === this.step) this.clear(close)
  }

  private clear(close: Close): void {
    this.show(undefined)
    void this.answerClosed(close)
  }

  private async answerClosed({ cycle, step }: Close): Promise<void> {
    await this.deps.painted()
    if (step === this.step) await this.deps.closed(cycle).catch(() => {})
  }

  private stopClose(): void {
    this.cancelClose?.()
    this.cancelClose = undefined
    this.closing = undefined
  }

  private show(view: BarSceneView | undefined): void {
    this.current = view
    this.deps.onChange(view)
  }
}

function isAt(view: BarSceneView, { corner, inset, size, rest }: Omit<PlacedScene, 'presentation'>): boolean {
  const isCorner = view.corner === corner && view.inset === inset
  return isCorner && sameValue(view.size, size) && sameValue(view.rest, rest)
}
