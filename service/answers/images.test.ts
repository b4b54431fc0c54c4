/*
 * Draws the crest of each team that is not a soloist and expects its letters to be the code that
 * BadgeCode makes with the renderer of the team's sport.
 */
import { expect, it } from 'vitest'
import { BadgeCode } from '../../src/core/renderers/BadgeCode'
import { RendererRegistry } from '../../src/core/renderers/RendererRegistry'
import { isSoloist } from '../season/squads'
import { World } from '../season/World'
import { image } from './images'

it('puts on a crest what the scores beside it call the team', () => {
  const world = new World()
  const registry = new RendererRegistry()
  for (const team of world.teams.values()) {
    if (isSoloist(team)) continue
    const code = BadgeCode.make(team, registry.renderer(team.sport))
    expect(image(world, 'team', team.id), team.name).toContain(`>${code}</text>`)
  }
})
