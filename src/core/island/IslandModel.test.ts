/*
 * Drives the bar's state machine through applied input, the pointer and scenes, with the time
 * handed in as plain milliseconds. Each case reads the result as a short text and, where timing
 * matters, checks the deadline at which the model wants to be woken. The model is stateful, so the
 * order of calls within a case is part of what is tested.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { display } from '../../testing/island'
import { kickOff, match } from '../../testing/match'
import { IslandContent } from '../content/IslandContent'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { type IslandInput, IslandModel, IslandSettings } from './IslandModel'
import type { IslandScene } from './IslandState'

const placement = { screen: display() }
const renderer = new RendererRegistry().renderer('football')

/**
 * The minute ends up in the clock text, which tells two copies of the same match apart.
 */
function content(eventId: string, minute = 1): IslandContent {
  const event = match('football', 'live', { id: eventId, status: { clock: `${minute}'` } })
  const artworkKinds = new Set<never>()
  return IslandContent.make({ event, renderer, colours: {}, artworkKinds, timeZone: 'UTC', now: kickOff })
}

const scene = (id: string, eventId: string) => ({ entry: { id, eventId } }) as unknown as IslandScene

let model: IslandModel

beforeEach(() => {
  model = new IslandModel()
})

/** What the bar shows, as "expanded a 1'". */
function shown(): string {
  const { state } = model
  return state.kind === 'hidden'
    ? 'hidden'
    : `${state.kind} ${state.content.eventId} ${state.content.clockText}`
}

function apply(input: Partial<IslandInput>, now = 0, settings: Partial<IslandSettings> = {}): string {
  // `input` is spread last, so an explicit `placement: undefined` replaces the default and takes
  // the display away.
  model.apply({ placement, settings: IslandSettings.make(settings), ...input }, now)
  return shown()
}

describe('at rest', () => {
  it('features a match, else a start that is due, else a countdown that is wanted', () => {
    const waiting = { kickoffContent: content('due'), countdownContent: content('soon') }
    expect(apply({ ...waiting, content: content('a') })).toBe("collapsed a 1'")
    expect(apply(waiting)).toBe("countdown due 1'")
    expect(apply({ countdownContent: waiting.countdownContent })).toBe('hidden')
    expect(apply({ countdownContent: waiting.countdownContent }, 0, { countdown: true })).toBe(
      "countdown soon 1'",
    )
    // "Only for animations" beats even a featured match, as nothing may rest on the bar.
    expect(apply({ ...waiting, content: content('a') }, 0, { scenesOnly: true })).toBe('hidden')
    expect(apply({ content: content('a'), placement: undefined })).toBe('hidden')
  })

  it('expands under the pointer after 0.15 s and collapses 0.3 s after it left', () => {
    apply({ content: content('a') })
    model.hover(true, 1000)
    expect(model.deadline).toBe(1150)
    model.tick(1149)
    expect(shown()).toBe("collapsed a 1'")
    model.tick(1150)
    expect(shown()).toBe("expanded a 1'")
    model.hover(false, 2000)
    expect(model.deadline).toBe(2300)
    model.tick(2300)
    expect([shown(), model.deadline]).toEqual(["collapsed a 1'", undefined])
  })

  it('expands at once when anything else settles it, and only where it may', () => {
    apply({ content: content('a') })
    model.hover(true, 0)
    // The expansion was due at 150, but new content at 50 settles the bar anew, and settling looks
    // at the pointer without waiting for the delay.
    expect(apply({ content: content('a', 2) }, 50)).toBe("expanded a 2'")
    expect(apply({ content: content('a') }, 60, { expandsOnHover: false })).toBe("collapsed a 1'")
    expect(model.hovering).toBe(true)

    expect(apply({ kickoffContent: content('due') })).toBe("countdown due 1'")
    model.hover(true, 100)
    // A countdown notices the pointer but can't expand, so no deadline is set. A hidden bar
    // doesn't even notice it, as the last step shows.
    expect([model.hovering, model.deadline]).toEqual([true, undefined])
    apply({})
    model.hover(true, 200)
    expect(model.hovering).toBe(false)
  })
})

describe('a scene', () => {
  it('keeps its own match, with that match’s new copies, and settles into what is featured by then', () => {
    apply({ content: content('a') })
    model.present(scene('goal', 'a'), content('a'), 5000)
    expect(apply({ content: content('b') }, 1000)).toBe("scene a 1'")
    expect(apply({ content: content('a', 2) }, 1000)).toBe("scene a 2'")
    // The scene ignores this content because it belongs to another match, yet the model remembers
    // it as what to settle into at 5000.
    apply({ content: content('b') }, 1000)
    model.tick(4999)
    expect(shown()).toBe("scene a 2'")
    model.tick(5000)
    expect([shown(), model.deadline]).toEqual(["collapsed b 1'", undefined])
  })

  it('ends later when its end moves, and only then', () => {
    apply({}, 0, { scenesOnly: true })
    model.present(scene('goal', 'a'), content('a'), 5000)
    // The scene 'goal' runs already, so this brings new content and its 9000 is ignored. An end
    // moves only through followSceneDeadline, and only under the id of the running scene.
    model.present(scene('goal', 'a'), content('a', 2), 9000)
    model.followSceneDeadline('other', 9000)
    expect([shown(), model.deadline]).toEqual(["scene a 2'", 5000])
    model.followSceneDeadline('goal', 7000)
    model.tick(6999)
    expect(shown()).toBe("scene a 2'")
    model.endScene(6999)
    expect(shown()).toBe('hidden')
  })

  it('settles expanded under the pointer, and goes at once with the bar', () => {
    apply({ content: content('a') })
    model.present(scene('goal', 'a'), content('a'), 5000)
    model.hover(true, 1000)
    // During a scene the pointer is noted without a hover deadline, so the scene's end is the only
    // one. That note is why the bar settles expanded at once.
    expect(model.deadline).toBe(5000)
    model.endScene(2000)
    expect(shown()).toBe("expanded a 1'")

    model.present(scene('red', 'a'), content('a'), 5000)
    // Turning the bar off cuts the scene short before its end at 5000, and drops the pointer and
    // the deadline with it, so that nothing is left to wake for.
    expect(apply({ content: content('a') }, 3000, { enabled: false })).toBe('hidden')
    expect([model.hovering, model.deadline]).toEqual([false, undefined])
  })
})
