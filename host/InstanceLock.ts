import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  readlinkSync,
  renameSync,
  rmSync,
  symlinkSync,
  watch,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'

export interface SecondStart {
  argv: string[]
  workingDirectory: string
  additionalData?: unknown
}

/**
 * One running app per data folder. The lock is a link that names its holder; a second start leaves its
 * command line as a file in the holder's letter box, so it is delivered before that start ends.
 */
export class InstanceLock {
  private readonly link: string
  private readonly box: string
  private watcher: ReturnType<typeof watch> | undefined

  constructor(
    folder: string,
    private readonly pid = process.pid,
  ) {
    this.link = join(folder, 'InstanceLock')
    this.box = join(folder, 'InstanceLock.starts')
  }

  /** False when another process holds the lock; it then has the given start. */
  acquire(start: SecondStart): boolean {
    const holder = holderName(this.pid)
    for (;;) {
      try {
        symlinkSync(holder, this.link)
        mkdirSync(this.box, { recursive: true })
        return true
      } catch (error) {
        if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error
      }
      const other = this.holder()
      if (other === holder) return true
      if (other !== undefined && isAlive(other)) {
        if (this.deliver(start)) return false
      } else this.removeDead(other)
    }
  }

  /** Hands over the starts that came already and each one to come. */
  onSecondStart(listener: (start: SecondStart) => void): void {
    const read = () => {
      // The whole data folder may be removed under the running app.
      for (const name of existsSync(this.box) ? readdirSync(this.box).sort() : []) {
        if (!name.endsWith('.json')) continue
        const path = join(this.box, name)
        const start = JSON.parse(readFileSync(path, 'utf8')) as SecondStart
        rmSync(path)
        listener(start)
      }
    }
    this.watcher = watch(this.box, { persistent: false }, read)
    read()
  }

  release(): void {
    this.watcher?.close()
    if (this.holder() !== holderName(this.pid)) return
    try {
      // The link goes last: the next holder makes a box of its own.
      rmSync(this.box, { recursive: true, force: true })
      rmSync(this.link, { force: true })
    } catch {
      // The folder can't be written any longer. The next start sees that the holder has ended.
    }
  }

  private holder(): string | undefined {
    try {
      return readlinkSync(this.link)
    } catch {
      return undefined
    }
  }

  /** False when the holder is only about to open its box, or has just closed it. */
  private deliver(start: SecondStart): boolean {
    const name = join(this.box, `${Date.now()}-${process.pid}`)
    try {
      writeFileSync(name, JSON.stringify(start))
      renameSync(name, `${name}.json`)
      return true
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'ENOENT') return false
      throw error
    }
  }

  /** Two starts may find the same dead lock: whoever moved a living one aside puts it back. */
  private removeDead(dead: string | undefined): void {
    const aside = `${this.link}.${process.pid}`
    try {
      renameSync(this.link, aside)
      if (readlinkSync(aside) !== dead) renameSync(aside, this.link)
    } catch (error) {
      // The other start was first. Whatever else it is would be the same the next time.
      if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error
    }
    rmSync(aside, { force: true })
  }
}

/** Names a process by its id and when it started, as ids are used again. */
function holderName(pid: number): string {
  return `${pid}-${startOf(pid)}`
}

function isAlive(holder: string): boolean {
  return holderName(Number.parseInt(holder, 10)) === holder
}

function startOf(pid: number): string {
  try {
    const fields = readFileSync(`/proc/${pid}/stat`, 'utf8')
    // The name of the program, in parentheses, may hold spaces; the start is the 20th field after it.
    const [state, ...others] = fields.slice(fields.lastIndexOf(')') + 2).split(' ')
    return state === 'Z' ? 'ended' : (others[18] ?? 'ended')
  } catch {
    return 'ended'
  }
}
