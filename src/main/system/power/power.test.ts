/*
 * Checks where the power state comes from and how the computer is held awake. The Linux cases
 * build a folder shaped like the kernel's list of power supplies and poll it with fake timers,
 * while the Windows case emits `powerMonitor` events. The last two tests spy on
 * `powerSaveBlocker.start` without replacing it, so they can follow the id of the hold that was
 * really started.
 */
import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { powerMonitor, powerSaveBlocker } from 'electron'
import { afterEach, expect, it, test, vi } from 'vitest'
import { temporaryFolder } from '../../../testing/temporaryFolder'
import { LinuxPowerSource } from './LinuxPowerSource'
import { PowerBlockerActivity } from './PowerBlockerActivity'
import { PowerBlockerKeepAwake } from './PowerBlockerKeepAwake'
import { WindowsPowerSource } from './PowerSource'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

type Supplies = Record<string, Record<string, string>>

function powerSupplies(supplies: Supplies, folder = temporaryFolder()): string {
  for (const [name, facts] of Object.entries(supplies)) {
    // `recursive` also lets a later call add to a folder that exists.
    mkdirSync(join(folder, name), { recursive: true })
    // The line break at the end makes the reader trim: untrimmed, "Mains" would not match.
    for (const [file, text] of Object.entries(facts)) writeFileSync(join(folder, name, file), `${text}\n`)
  }
  return folder
}

const battery = { type: 'Battery', status: 'Discharging' }

// Only a discharging battery that is not a device's own, with no mains online, counts as running
// on battery. Anything unclear counts as mains.
test.each<[string, Supplies, boolean]>([
  ['no battery', {}, true],
  ['a battery alone', { BAT0: battery, AC: { type: 'Mains', online: '0' } }, false],
  ['mains while the battery drains', { BAT0: battery, AC: { type: 'Mains', online: '1' } }, true],
  ['a full battery', { BAT0: { type: 'Battery', status: 'Full' } }, true],
  ['a battery that says nothing', { BAT0: { type: 'Battery' } }, true],
  ['a mouse', { hidpp: { ...battery, scope: 'Device' } }, true],
])('on Linux, %s', (_name, supplies, onMains) => {
  expect(new LinuxPowerSource(powerSupplies(supplies)).onMains).toBe(onMains)
})

it('looks at the power supplies of Linux only while someone listens', () => {
  vi.useFakeTimers()
  const folder = powerSupplies({ BAT0: battery })
  const source = new LinuxPowerSource(folder)
  const heard: string[] = []
  const removeFirst = source.onChange((onMains) => heard.push(`first ${onMains}`))
  vi.advanceTimersByTime(60_000)
  // The state at the time of listening is the starting point, so an unchanged battery is not told.
  expect(heard).toEqual([])
  powerSupplies({ AC: { type: 'Mains', online: '1' } }, folder)
  vi.advanceTimersByTime(60_000)
  // Joins the running poll after the change to mains was told, so it hears nothing of that.
  // Removing the first listener must then leave the poll going for this one.
  const removeSecond = source.onChange((onMains) => heard.push(`second ${onMains}`))
  removeFirst()
  rmSync(join(folder, 'AC'), { recursive: true })
  vi.advanceTimersByTime(120_000)
  expect(heard).toEqual(['first true', 'second false'])
  removeSecond()
  expect(vi.getTimerCount()).toBe(0)
  // A folder that can't be listed gives no answer, which is taken as mains.
  expect(new LinuxPowerSource(join(folder, 'none')).onMains).toBe(true)
})

it('hears from Windows when the plug is pulled', () => {
  const source = new WindowsPowerSource()
  const heard = vi.fn()
  const remove = source.onChange(heard)
  powerMonitor.emit('on-battery')
  powerMonitor.emit('on-ac')
  remove()
  powerMonitor.emit('on-battery')
  expect(heard.mock.calls).toEqual([[false], [true]])

  const asked = vi.spyOn(powerMonitor, 'isOnBatteryPower').mockReturnValue(true)
  expect(source.onMains).toBe(false)
  asked.mockImplementation(() => {
    throw new Error('unknown')
  })
  expect(source.onMains).toBe(true)
})

it('holds the computer awake once, and says why', () => {
  const lines: string[] = []
  const begun = vi.spyOn(powerSaveBlocker, 'start')
  const keepAwake = new PowerBlockerKeepAwake((line) => lines.push(line))
  // Ending before anything was begun must do nothing.
  keepAwake.end()
  keepAwake.begin('Tallyfin alarm')
  keepAwake.begin('Tallyfin alarm')
  expect([keepAwake.isHolding, lines]).toEqual([true, ['Holding the PC awake: Tallyfin alarm']])
  expect(begun.mock.calls).toEqual([['prevent-app-suspension']])
  keepAwake.end()
  expect(keepAwake.isHolding).toBe(false)
  // The id from the first start shows that the hold itself has ended, not just the record of it.
  expect(powerSaveBlocker.isStarted(begun.mock.results[0]!.value)).toBe(false)

  begun.mockImplementationOnce(() => {
    throw new Error('refused')
  })
  keepAwake.begin('Tallyfin alarm')
  // A refused hold is logged rather than thrown, and `end` logs nothing, so this is the second
  // line.
  expect([keepAwake.isHolding, lines[1]]).toEqual([false, 'Holding the PC awake failed: Error: refused'])
})

it('lets the computer sleep when neither a live match nor an alarm needs it', () => {
  const lines: string[] = []
  const begun = vi.spyOn(powerSaveBlocker, 'start')
  const activity = new PowerBlockerActivity((line) => lines.push(line))
  activity.setLivePolling(true)
  // The hold for the live match is kept as it is, so no line is logged for the alarm. It then
  // outlasts the match, because the alarm still needs it.
  activity.setHeld(true)
  activity.setLivePolling(false)
  const isHeld = () => powerSaveBlocker.isStarted(begun.mock.results.at(-1)!.value)
  expect([activity.isHeld, isHeld()]).toEqual([true, true])
  activity.setHeld(false)
  expect(isHeld()).toBe(false)
  // Both needs were gone, so this starts a new hold and logs its own reason.
  activity.setHeld(true)
  expect(lines).toEqual([
    'Holding the PC awake: a followed match is live',
    'Holding the PC awake: an alarm is within the hour',
  ])
  activity.setHeld(false)
})
