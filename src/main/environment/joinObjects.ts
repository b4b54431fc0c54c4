import { isLoopbackHost } from '../security/localNetwork'
import type { AppEnvironment } from './AppEnvironment'
import type { ScoreBarOperations } from './ScoreBarOperations'

/**
 * Joins the objects of the core, none of which knows the others' wishes. What is added first hears first: on a change
 * of the settings, the bar and the plans follow before any window does. Gives back the function that parts them.
 */
export function joinObjects(environment: AppEnvironment, bar: ScoreBarOperations): () => void {
  const { followStore, settingsStore, state, coordinator, onboarding, matchNight, aliasStore, saves } =
    environment
  const { reminders, syncEngine, alarm, island, streamWindow, metrics, health } = environment
  const { monitors } = environment.seams
  const changed = () => environment.changed()
  const refreshBar = () => island.refresh()
  const removers: (() => void)[] = []

  removers.push(
    followStore.onChange(() => {
      reminders.resendOnNextSync()
      syncEngine.refreshNow()
      // The run counts them itself, once it leaves the step that chooses them.
      if (!onboarding.isActive) metrics.recordFollowsSelected(followStore.state)
    }),
  )
  syncEngine.onTickCompleted = () => {
    health.reevaluate()
    environment.refreshDiscord()
  }
  removers.push(
    settingsStore.onChange(() => {
      bar.applyGateMode()
      bar.forgetSpellIfBarOff()
      reminders.resendOnNextSync()
      syncEngine.resendRewardsOnNextSync()
      syncEngine.refreshNow()
      void health.recheck()
      metrics.sharingChanged()
      environment.refreshDiscord()
    }),
  )

  // A service on this computer is reached without a network.
  const isServiceHere = isLoopbackHost(new URL(environment.serverBaseURL).hostname)
  monitors.onOnlineChange = (isOnline) => {
    if (!isServiceHere) syncEngine.handleOnlineChange(isOnline)
  }
  monitors.onWillSleep = () => syncEngine.handleWillSleep()
  monitors.onDidWake = () => {
    alarm.handleDidWake()
    syncEngine.handleDidWake()
    void health.recheck()
  }
  monitors.onTimeZoneChange = () => environment.systemTimeZoneChanged()

  alarm.onHealthChange = () => health.reevaluate()
  // A ring and its answer are stored without a word, and pages show whether the alarm is still to come.
  alarm.onFlash = changed
  for (const source of [alarm, island]) source.recordFeature = (use) => metrics.recordFeature(use)
  streamWindow.onMatchChange = () => {
    syncEngine.refreshNow()
    changed()
  }
  syncEngine.recordDigestFeature = (use) => metrics.recordFeature(use)

  removers.push(state.onChange(refreshBar), coordinator.onChange(refreshBar))
  // Without a network, no tick comes to do it.
  removers.push(state.onChange(() => environment.refreshDiscord()))
  const published = [
    state,
    followStore,
    settingsStore,
    health,
    coordinator,
    onboarding,
    matchNight,
    aliasStore,
    saves,
  ]
  removers.push(...published.map((source) => source.onChange(changed)))

  return () => {
    syncEngine.onTickCompleted = undefined
    monitors.onOnlineChange = undefined
    monitors.onWillSleep = undefined
    monitors.onDidWake = undefined
    monitors.onTimeZoneChange = undefined
    streamWindow.onMatchChange = undefined
    for (const remove of removers) remove()
  }
}
