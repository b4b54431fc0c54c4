/*
 * Draws a scene inside two nested error boundaries. If the scene throws, the outer one shows the
 * neutral scene with the same props; if that throws too, the inner one shows nothing.
 */
import { Component, type ComponentProps, type ReactNode } from 'react'
import { SceneHost } from '../../scenes/SceneHost'
import { NeutralUpdateScene } from '../../scenes/shared/NeutralUpdateScene'
import { warn } from '../warn'

type SceneProps = Omit<ComponentProps<typeof SceneHost>, 'scene'>

/** Plays a scene, or the neutral one where that fails, so that none takes those behind it along. */
export function SafeScene(props: SceneProps) {
  const neutral = (
    <Attempt otherwise={null}>
      <SceneHost {...props} scene={NeutralUpdateScene} />
    </Attempt>
  )
  return (
    <Attempt otherwise={neutral}>
      <SceneHost {...props} />
    </Attempt>
  )
}

/**
 * Once failed it stays failed for as long as it is mounted, so a new scene needs a new instance,
 * which SceneShape gets by its key.
 */
class Attempt extends Component<{ otherwise: ReactNode; children: ReactNode }, { failed: boolean }> {
  override state = { failed: false }

  static getDerivedStateFromError() {
    return { failed: true }
  }

  override componentDidCatch(error: unknown) {
    warn(error, 'The scene could not be drawn: ')
  }

  override render() {
    return this.state.failed ? this.props.otherwise : this.props.children
  }
}
