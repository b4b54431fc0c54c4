import { adding, earliest } from '../base/instants'
import type { IslandContent } from '../content/IslandContent'
import type { AppSettings } from '../settings/AppSettings'
import type { IslandPlacement } from './IslandScreens'
import type { IslandScene, IslandState } from './IslandState'

/** The bar's switches. */
export interface IslandSettings {
  enabled: boolean
  /** The pointer expands the bar. */
  expandsOnHover: boolean
  /** A countdown may rest on the bar. */
  countdown: boolean
  /** "Only for animations": nothing rests on the bar. */
  scenesOnly: boolean
}

export const IslandSettings = {
  make: (fields: Partial<IslandSettings> = {}): IslandSettings => ({
    enabled: true,
    expandsOnHover: true,
    countdown: false,
    scenesOnly: false,
    ...fields,
  }),

  of: (settings: AppSettings): IslandSettings => ({
    enabled: settings.islandEnabled,
    expandsOnHover: settings.islandExpandsOnHover,
    countdown: settings.islandCountdown,
    scenesOnly: settings.islandScenesOnly,
  }),
}

export interface IslandInput {
  /** Absent while no display can show the bar, or while it is hidden. */
  placement?: IslandPlacement
  /** The featured match. */
  content?: IslandContent
  /** The next followed fixture within the hour before its start. */
  countdownContent?: IslandContent
  /** The followed fixture whose start is due. */
  kickoffContent?: IslandContent
  settings: IslandSettings
}

/** What the bar settles into when no scene plays. */
type IslandResting = { kind: 'hidden' } | { kind: 'featured' | 'countdown'; content: IslandContent }

/** Seconds from the pointer coming to the bar expanding, and from its leaving to the bar collapsing. */
const hoverExpandDelay = 0.15
const hoverCollapseDelay = 0.3

/**
 * The state of the score bar. A running scene keeps its own match to its end, whatever the bar features
 * meanwhile. The model reads no clock: whoever holds it wakes it at its `deadline`.
 */
export class IslandModel {
  private current: IslandState = { kind: 'hidden' }
  private isHovering = false
  private hoverDeadline?: number
  private sceneDeadline?: number
  private resting: IslandResting = { kind: 'hidden' }
  private settings = IslandSettings.make()

  get state(): IslandState {
    return this.current
  }

  /** The pointer is over the visible bar. */
  get hovering(): boolean {
    return this.isHovering
  }

  get deadline(): number | undefined {
    return earliest(this.hoverDeadline, this.sceneDeadline)
  }

  apply(input: IslandInput, now: number): void {
    this.tick(now)
    this.settings = input.settings
    if (!input.settings.enabled || !input.placement) {
      this.reset()
      return
    }
    this.resting = restingOf(input)
    if (this.current.kind !== 'scene') this.settle()
    else if (input.content?.eventId === this.current.content.eventId) {
      this.current = { ...this.current, content: input.content }
    }
  }

  /** Shows a scene from any state. Of the scene that runs already, only the content is new. */
  present(presentation: IslandScene, content: IslandContent, deadline: number): void {
    if (!this.isShowing(presentation.entry.id)) {
      this.sceneDeadline = deadline
      this.hoverDeadline = undefined
    }
    this.current = { kind: 'scene', presentation, content }
  }

  followSceneDeadline(presentationId: string, deadline: number): void {
    if (this.isShowing(presentationId)) this.sceneDeadline = deadline
  }

  endScene(now: number): void {
    this.tick(now)
    if (this.current.kind !== 'scene') return
    this.sceneDeadline = undefined
    this.settle()
  }

  hover(inside: boolean, now: number): void {
    this.tick(now)
    const { kind } = this.current
    this.isHovering = inside && kind !== 'hidden'
    const mayTurn = this.settings.expandsOnHover && (kind === 'collapsed' || kind === 'expanded')
    this.hoverDeadline = mayTurn ? adding(now, inside ? hoverExpandDelay : hoverCollapseDelay) : undefined
  }

  /** Handles the deadlines that have passed. */
  tick(now: number): void {
    if (this.sceneDeadline !== undefined && now >= this.sceneDeadline) {
      this.sceneDeadline = undefined
      this.settle()
    }
    if (this.hoverDeadline !== undefined && now >= this.hoverDeadline) {
      this.hoverDeadline = undefined
      if (this.current.kind !== 'scene') this.settle()
    }
  }

  private settle(): void {
    const { resting } = this
    if (resting.kind === 'featured') {
      const isExpanded = this.isHovering && this.settings.expandsOnHover
      this.current = { kind: isExpanded ? 'expanded' : 'collapsed', content: resting.content }
      return
    }
    this.current = resting.kind === 'countdown' ? { ...resting, kind: 'countdown' } : { kind: 'hidden' }
    this.hoverDeadline = undefined
    if (resting.kind === 'hidden') this.isHovering = false
  }

  private reset(): void {
    this.resting = { kind: 'hidden' }
    this.sceneDeadline = undefined
    this.settle()
  }

  private isShowing(presentationId: string): boolean {
    return this.current.kind === 'scene' && this.current.presentation.entry.id === presentationId
  }
}

function restingOf({ settings, content, kickoffContent, countdownContent }: IslandInput): IslandResting {
  if (settings.scenesOnly) return { kind: 'hidden' }
  if (content) return { kind: 'featured', content }
  const waiting = kickoffContent ?? (settings.countdown ? countdownContent : undefined)
  return waiting ? { kind: 'countdown', content: waiting } : { kind: 'hidden' }
}
