/*
 * Puts the crash offer first and below it one bar for each entry that bannersOf returns, worked
 * out anew on each render from the snapshot, the system and the time.
 */
import { InfoBar } from '../../components/InfoBar'
import { useSnapshot, whole } from '../snapshot/useSnapshot'
import { useSystem } from '../system/systemInfo'
import { useNow } from '../system/useNow'
import { bannersOf } from './bannersOf'
import { CrashBanner } from './CrashBanner'

/** What the person should know whatever the screen. */
export function Banners() {
  const bars = bannersOf(useSnapshot(whole), useSystem(), useNow(30))
  return (
    <>
      <CrashBanner />
      {bars.map(({ key, bar }) => (
        <InfoBar key={key} {...bar} />
      ))}
    </>
  )
}
