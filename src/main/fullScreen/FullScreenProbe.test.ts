/*
 * Checks the guarded probe against a scripted reader: how often it opens the system, what it
 * leaves in the marker file, when it turns off and how its status reads. The marker is a real file
 * in a temporary folder, while the answers, the count of openings and the log are plain variables
 * reset before each test. Two tests go through the factory instead, one with a display that can't
 * be reached and one with a platform that has no reader.
 */
import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { createFullScreenProbe, GuardedProbe, statusLine } from './FullScreenProbe'
import { ProbeCrashGuard } from './ProbeCrashGuard'

const window = { x: 0, y: 0, width: 1920, height: 1080 }
let dataFolder: string
let logged: string[]
/** What the system answers, one after the other. */
let answers: (typeof window | undefined | Error)[]
let opened: number

beforeEach(() => {
  dataFolder = temporaryFolder()
  logged = []
  answers = []
  opened = 0
})

/**
 * Each call makes a new probe with its own guard over the same folder, much as another run of the
 * program would.
 */
function probe(version = '1.2.0', folder = dataFolder): GuardedProbe {
  return new GuardedProbe({
    marker: new ProbeCrashGuard(folder, version),
    open() {
      opened += 1
      return {
        read() {
          // An Error in the list is thrown, like a failed native call. An empty list gives
          // undefined, the same as no full-screen window.
          const answer = answers.shift()
          if (answer instanceof Error) throw answer
          return answer
        },
      }
    },
    log: (line) => logged.push(line),
  })
}

const marker = () => readFileSync(join(dataFolder, 'full-screen-probe.txt'), 'utf8')

it('opens the system once, and marks how far it came', () => {
  const running = probe()
  answers = [undefined, window]
  // The first answer is undefined, and the marker still says "ok": what counts is that the call
  // came back.
  expect([running.fullScreenWindow(), marker()]).toEqual([undefined, 'ok 1.2.0\n'])
  expect([running.fullScreenWindow(), opened, statusLine(running.status)]).toEqual([
    window,
    1,
    'full-screen probe: ready',
  ])
})

it.each([
  ['trying 1.2.0\n', false],
  ['trying 1.1.0\n', true],
  ['failed 1.2.0\n', true],
])('after "%s" it tries: %s', (left, tries) => {
  // The marker has to be there before the probe is made, since the constructor is what reads it.
  writeFileSync(join(dataFolder, 'full-screen-probe.txt'), left)
  const running = probe()
  answers = [window]
  // Only "trying" with the same version holds the probe back. It then doesn't even open the
  // system.
  expect([running.fullScreenWindow() !== undefined, opened > 0]).toEqual([tries, tries])
  const off = 'full-screen probe: off (an earlier run of this version ended inside the probe)'
  expect(statusLine(running.status)).toBe(tries ? 'full-screen probe: ready' : off)
})

describe('a failure turns it off for good', () => {
  it('and is logged once it had answered', () => {
    const running = probe()
    answers = [window, new Error('the X connection failed\n  at 1'), window]
    // The third answer is never fetched, because the error before it has turned the probe off.
    for (const answer of [window, undefined, undefined]) expect(running.fullScreenWindow()).toEqual(answer)
    expect(logged).toEqual(['full-screen probe: off (a native call failed: the X connection failed)'])
    expect(marker()).toBe('failed 1.2.0\n')
  })

  it('as does a folder that takes no marker: the call would be unguarded', () => {
    const file = join(dataFolder, 'file')
    writeFileSync(file, '')
    const running = probe('1.2.0', join(file, 'folder'))
    // The "trying" mark is written before the system is opened, so its failure keeps the count at
    // 0. Nothing is logged, as the probe had never answered.
    expect([running.fullScreenWindow(), opened, logged]).toEqual([undefined, 0, []])
    expect(statusLine(running.status)).toMatch(/off \(it could not start: ENOTDIR/)
  })

  it('as does a display that nobody answers for', () => {
    // This test loads the real xcb library, and relies on no X server listening at display 9999.
    vi.stubEnv('DISPLAY', ':9999')
    const running = createFullScreenProbe({
      platform: 'linux',
      dataFolder,
      version: '1.2.0',
      log: (line) => logged.push(line),
    })
    expect(running.fullScreenWindow()).toBeUndefined()
    vi.unstubAllEnvs()
    expect(statusLine(running.status)).toBe(
      'full-screen probe: off (it could not start: the X server could not be reached (xcb connection error 1))',
    )
  })
})

test('on other platforms there is none', () => {
  const none = createFullScreenProbe({ platform: 'darwin', dataFolder, version: '1', log: () => {} })
  expect([none.fullScreenWindow(), statusLine(none.status)]).toEqual([
    undefined,
    'full-screen probe: off (there is no probe for darwin)',
  ])
})
