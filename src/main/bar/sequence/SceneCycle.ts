import type { BarSceneMessage, WirePresentation } from '../../../shared/BarScene'
import { SingleTimer } from '../SingleTimer'
import type { BarWindowEffects } from './BarWindowEffects'

type PlacedScene = Extract<BarSceneMessage, { kind: 'play' }>['scene']

/** A scene ends with its closing, or at once. */
type Ending = 'closing' | 'clearing'

/** How long the page may take to say that it has ended. On a busy machine that is seconds. */
const answerMs = 5000

interface Deps {
  effects: BarWindowEffects
  /** The scene page didn't answer. */
  onLost: (reason: string) => void
}

/**
 * The scene on the scene page. Each has a number, which the page's answers name again, so that the answers of a page
 * that was dropped or loaded anew do no harm; the numbers rise for the life of the process.
 */
export class SceneCycle {
  private cycle = 0
  private scene: PlacedScene | undefined
  private phase: 'playing' | Ending = 'playing'
  private readonly answer: SingleTimer

  constructor(private readonly deps: Deps) {
    this.answer = new SingleTimer(deps.effects.after)
  }

  /** Whether the page may draw something. */
  get isDrawn(): boolean {
    return this.scene !== undefined
  }

  get isClearing(): boolean {
    return this.isDrawn && this.phase === 'clearing'
  }

  get presentation(): WirePresentation | undefined {
    return this.scene?.presentation
  }

  /** Nothing is drawn yet. */
  begin(scene: PlacedScene): void {
    this.cycle += 1
    this.phase = 'playing'
    this.show('play', scene)
  }

  /** A scene that plays is replaced in place; one that closes opens again as a new one. */
  replace(presentation: WirePresentation): void {
    if (!this.scene) return
    if (!this.isPlaying) this.cycle += 1
    this.answer.stop()
    this.phase = 'playing'
    this.show('play', { ...this.scene, presentation })
  }

  refresh(presentation: WirePresentation): void {
    if (!this.scene || !this.isPlaying || this.presentation?.entry.id !== presentation.entry.id) return
    this.show('refresh', { ...this.scene, presentation })
  }

  end(): void {
    if (this.isPlaying) this.endBy('closing')
  }

  /** Before the windows move. */
  clear(): void {
    if (this.isDrawn && !this.isClearing) this.endBy('clearing')
  }

  /** The page says that it draws nothing. Answers whether that ended the scene. */
  closed(cycle: number): boolean {
    if (!this.isDrawn || this.isPlaying || cycle !== this.cycle) return false
    this.forget()
    return true
  }

  /** Whether the page means the scene that is drawn. */
  isOf(cycle: number, presentationId: string): boolean {
    return cycle === this.cycle && this.presentation?.entry.id === presentationId
  }

  /** The page draws nothing any more, whatever it was told. Answers the scene that had not come to its end. */
  forget(): WirePresentation | undefined {
    const interrupted = this.isPlaying ? this.presentation : undefined
    this.answer.stop()
    this.scene = undefined
    return interrupted
  }

  private get isPlaying(): boolean {
    return this.isDrawn && this.phase === 'playing'
  }

  private show(kind: 'play' | 'refresh', scene: PlacedScene): void {
    this.scene = scene
    this.deps.effects.send({ kind, cycle: this.cycle, scene })
  }

  private endBy(phase: Ending): void {
    this.phase = phase
    this.answer.set(answerMs, () => this.deps.onLost(`no answer to the end of a scene within ${answerMs} ms`))
    this.deps.effects.send({ kind: 'end', cycle: this.cycle, immediate: this.isClearing })
  }
}
