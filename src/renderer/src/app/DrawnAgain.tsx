import { Component, type ReactNode } from 'react'
import { snapshotStore } from './snapshot/SnapshotStore'
import { warn } from './warn'

/** What failed to draw is drawn again from the next snapshot, so that no window or screen stays blank. */
export class DrawnAgain extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false }
  private stopWaiting?: () => void

  static getDerivedStateFromError() {
    return { failed: true }
  }

  override componentDidCatch(error: unknown) {
    warn(error, 'The page could not be drawn: ')
    this.stopWaiting?.()
    this.stopWaiting = snapshotStore.subscribe(() => {
      this.stopWaiting?.()
      this.setState({ failed: false })
    })
  }

  override componentWillUnmount() {
    this.stopWaiting?.()
  }

  override render() {
    return this.state.failed ? null : this.props.children
  }
}
