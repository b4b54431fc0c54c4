import type { FollowsState } from '../../../../core/follows/FollowsState'
import type { SportInfo } from '../../../../core/model/SportInfo'
import { RendererRegistry } from '../../../../core/renderers/RendererRegistry'
import type { AppSettings } from '../../../../core/settings/AppSettings'
import { EffectiveSettings } from '../../../../core/settings/EffectiveSettings'
import { AppState } from '../../../../core/snapshot/AppState'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'

// What the shared rules take, built over the window's own snapshot. A section that hasn't changed is the same
// object as before, so each is built once for as long as its section lives.

/** The application state. Changes to it stay in this window: call the remote API instead. */
export const appStateOf = oncePer(
  (section: AppSnapshot['state']): AppState => Object.assign(new WindowAppState(), section),
)

export const registryFor = oncePer((sports: readonly SportInfo[]) => new RendererRegistry(sports))

/** The settings in force: with the Focus override laid over them. */
export const effectiveOf = oncePer((settings: AppSettings) => EffectiveSettings.apply(settings))

/** The follows as the main process's store offers them. */
export const followsOf = oncePer((follows: FollowsState) => ({ all: follows, active: follows }))

/** The full address of an image that the service serves. The page may load no other. */
export function imageURL(base: string, path: string | undefined): string | undefined {
  if (!path?.startsWith('/v1/img/')) return undefined
  const climbs = path.split('/').some((piece) => piece === '.' || piece === '..')
  return climbs ? undefined : base.replace(/\/+$/, '') + path
}

/** Most snapshots bring another state, but hardly ever other sports, for which many renderers are built. */
class WindowAppState extends AppState {
  override get registry(): RendererRegistry {
    return registryFor(this.sports)
  }
}

function oncePer<Section extends object, Built>(build: (section: Section) => Built) {
  const built = new WeakMap<Section, Built>()
  return (section: Section): Built => {
    const kept = built.get(section)
    if (kept !== undefined) return kept
    const made = build(section)
    built.set(section, made)
    return made
  }
}
