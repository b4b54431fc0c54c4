import { sameValue } from '../base/values'
import type { BacklogBadge } from './BacklogPlan'
import type { ScenePresentation } from './ScenePresentation'

/** Plays the scenes on the score bar. It may report a run's end from inside any of these calls. */
export interface MomentPresenter {
  readonly isPlaying: boolean
  readonly activePresentationId: string | undefined
  /** Replaces what plays. */
  play(presentation: ScenePresentation, deadline: number): void
  /** What plays has changed, or ends at another time. */
  refresh(presentation: ScenePresentation, deadline: number): void
  stop(): void
  setBacklog(badge: BacklogBadge | undefined): void
}

interface Shown {
  readonly presentation: ScenePresentation
  readonly deadline: number
}

/** Tells the presenter what changed, and nothing else. */
export class PresenterDriver {
  private presenter?: MomentPresenter
  private handed?: Shown
  private handedBacklog?: BacklogBadge
  private isDriving = false
  private driveAgain = false

  /** `scene` answers what the score bar is to play now. */
  constructor(
    private readonly scene: () => Shown | undefined,
    private readonly backlog: () => BacklogBadge | undefined,
  ) {}

  attach(presenter: MomentPresenter | undefined): void {
    const before = this.presenter
    this.presenter = presenter
    this.handed = undefined
    this.handedBacklog = undefined
    if (before !== presenter && before?.isPlaying) before.stop()
    this.drivePresenter()
  }

  /** What the presenter causes by answering is told to it once its own call has returned. */
  drivePresenter(): void {
    this.driveAgain = true
    if (this.isDriving) return
    this.isDriving = true
    try {
      while (this.driveAgain) {
        this.driveAgain = false
        if (this.presenter) this.driveOnce(this.presenter)
      }
    } finally {
      this.isDriving = false
    }
  }

  private driveOnce(presenter: MomentPresenter): void {
    const scene = this.scene()
    this.tellBacklog(presenter, scene && this.backlog())
    const wasHanded = this.handed
    this.handed = scene
    if (!scene) {
      if (presenter.isPlaying) presenter.stop()
    } else if (presenter.activePresentationId !== scene.presentation.entry.id) {
      presenter.play(scene.presentation, scene.deadline)
    } else if (!wasHanded || !isSame(scene, wasHanded)) {
      presenter.refresh(scene.presentation, scene.deadline)
    }
  }

  private tellBacklog(presenter: MomentPresenter, backlog: BacklogBadge | undefined): void {
    if (sameValue(backlog, this.handedBacklog)) return
    this.handedBacklog = backlog
    presenter.setBacklog(backlog)
  }
}

function isSame(a: Shown, b: Shown): boolean {
  return a.deadline === b.deadline && sameValue(a.presentation, b.presentation)
}
