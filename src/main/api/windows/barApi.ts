import type { BarChoice } from '../../../core/ui/settings/BarChoice'
import { clampBarScale } from '../../../shared/barSizes'
import type { ApiHandlers } from '../../../shared/RemoteApi'
import { type BusyKind, holdSeconds } from '../../bar/presence/BarHolds'
import { barMenuOf, turnOffScoreBar } from '../../menus/barMenuOf'
import type { ApiContext } from '../ApiContext'
import { flag, isId, refuse } from '../checks'

/** As Settings offers them. */
const showsChoices: readonly BarChoice[] = ['moments', 'always', 'animations', 'off']

/** How long the bar shows itself after a change of its size. */
const sizePeekSeconds = holdSeconds.peek

/** The score bar: its own controls, its settings, and what its pages report. */
export function barApi({ env, shell, log }: Pick<ApiContext, 'env' | 'shell' | 'log'>): ApiHandlers['bar'] {
  const { island, settingsStore } = env
  const turnOff = () => turnOffScoreBar(env)
  /** A scene ends before the bar is moved or resized. */
  const beginGesture = (kind: BusyKind) => {
    env.endScoreBarScene()
    env.scoreBarBusy(kind, true)
  }
  /** Counts the menus: one that gives way to another ends after that was asked for. */
  let menus = 0
  return {
    dragStart() {
      shell.barDragStart()
      beginGesture('drag')
    },
    dragMove() {
      shell.barDragMove()
      env.scoreBarBusy('drag', true)
    },
    dragEnd() {
      shell.barDragEnd()
      env.scoreBarBusy('drag', false)
    },
    /** The drag's end follows. */
    dragLost: () => log('score bar: a drag ended without a release'),

    open: () => island.click(),
    hide: () => island.hideUntilShown(),
    watchLater: () => island.toggleWatchLater(),
    keep: () => env.toggleScoreBarKeep(),
    showThisTime: () => env.showScoreBarThisTime(),
    turnOff,
    hover(isInside) {
      if (typeof isInside === 'boolean') env.scoreBarHover(isInside)
    },

    showMenu() {
      env.scoreBarBusy('menu', true)
      menus += 1
      const menu = menus
      const closed = () => {
        if (menu === menus) env.scoreBarBusy('menu', false)
      }
      try {
        shell.barMenu(barMenuOf(env), closed)
      } catch (error) {
        closed()
        throw error
      }
    },

    setShows(value) {
      const choice = showsChoices.find((offered) => offered === value) ?? refuse('a choice it cannot read')
      if (choice === 'off') return turnOff()
      if (choice === 'animations') return island.setOnlyAnimations(true)
      env.setScoreBarMode(choice)
      settingsStore.settings = { ...settingsStore.settings, islandEnabled: true, islandScenesOnly: false }
    },
    setHidesOverFullScreen: (hides) => env.setHidesOverFullScreen(flag(hides, 'a switch it cannot read')),

    resizeStart() {
      shell.barResizeStart()
      beginGesture('resize')
    },
    resizeMove() {
      shell.barResizeMove()
      env.scoreBarBusy('resize', true)
    },
    resizeEnd() {
      shell.barResizeEnd()
      env.scoreBarBusy('resize', false)
    },
    setScale(scale) {
      if (!isNumber(scale)) return refuse('a size it cannot read')
      shell.barSetScale(clampBarScale(scale))
      env.scoreBarPeek(sizePeekSeconds)
    },
    reset() {
      shell.barReset()
      env.scoreBarPeek(sizePeekSeconds)
    },

    // What the windows' pages report is never refused: they may belong to a window that was replaced.
    pageReady: () => shell.barPageReady(),
    sceneReady(generation) {
      if (isCount(generation)) shell.barSceneReady(generation)
    },
    sceneClosed(cycle) {
      if (isCount(cycle)) shell.barSceneClosed(cycle)
    },
    sceneStarted(cycle, presentationId) {
      if (!isCount(cycle) || !isId(presentationId)) return
      const shown = shell.barSceneStarted(cycle, presentationId)
      if (shown !== undefined) env.scoreBarSceneStarted(shown)
    },
  }
}

function isNumber(value: unknown): value is number {
  return Number.isFinite(value)
}

function isCount(value: unknown): value is number {
  return Number.isSafeInteger(value)
}
