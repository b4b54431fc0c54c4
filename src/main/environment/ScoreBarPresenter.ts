import { AnimationRecipe } from '../../core/animations/AnimationRecipe'
import type { MomentPresenter } from '../../core/animations/MomentPresenter'
import type { ScenePresentation } from '../../core/animations/ScenePresentation'
import { secondsBetween } from '../../core/base/instants'
import type { Schedule } from '../../core/desktop/timers'
import { BarScene } from '../../shared/BarScene'
import type { ScoreBarSurface } from '../bar/ScoreBarSurface'

interface Deps {
  readonly surface: Pick<ScoreBarSurface, 'playScene' | 'refreshScene' | 'endScene'>
  readonly schedule: Schedule
  readonly now: () => number
  /** Hears that a scene has come to its end. It may start the next one at once. */
  readonly onEnd: (presentationId: string) => void
}

/** Plays the scenes on the score bar, each for its length. */
export class ScoreBarPresenter implements MomentPresenter {
  private playing?: string
  private cancelEnd = () => {}

  constructor(private readonly deps: Deps) {}

  get isPlaying(): boolean {
    return this.playing !== undefined
  }

  get activePresentationId(): string | undefined {
    return this.playing
  }

  /** The scene's end counts from here until its window has drawn a first frame, which moves the deadline. */
  play(presentation: ScenePresentation): void {
    const { id } = presentation.entry
    this.playing = id
    this.deps.surface.playScene(BarScene.wire(presentation))
    this.endIn(AnimationRecipe.duration(presentation.recipe, presentation.variant), id)
  }

  refresh(presentation: ScenePresentation, deadline: number): void {
    const { id } = presentation.entry
    if (id !== this.playing) return
    this.deps.surface.refreshScene(BarScene.wire(presentation))
    this.endIn(Math.max(0, secondsBetween(deadline, this.deps.now())), id)
  }

  stop(): void {
    this.cancelEnd()
    if (!this.isPlaying) return
    this.playing = undefined
    this.deps.surface.endScene()
  }

  /** What waits is not shown on the bar. */
  setBacklog(): void {}

  private endIn(seconds: number, id: string): void {
    this.cancelEnd()
    this.cancelEnd = this.deps.schedule(seconds, () => {
      if (this.playing !== id) return
      this.playing = undefined
      this.deps.onEnd(id)
      // The next scene may have taken its place already.
      if (!this.isPlaying) this.deps.surface.endScene()
    })
  }
}
