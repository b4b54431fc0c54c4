// Ends the Tallyfin that runs from the source, for which it neither installs nor builds anything.
import { endAppElsewhere, endRunningApp } from './runningApp.mjs'

const words = {
  none: 'Tallyfin is not running.',
  ended: 'Tallyfin has ended.',
  stays: 'Tallyfin was asked to end, and is still running.',
}
const end = (await endRunningApp()) ?? (await endAppElsewhere())
console.log(words[end ?? 'none'])
process.exit(end === 'stays' ? 1 : 0)
