import { execFile, spawnSync } from 'node:child_process'
import type { OpenDialogOptions, SaveDialogOptions } from 'electron'
import { app } from './app'

/**
 * The desktop's own file dialogs, where the usual program for them is installed; otherwise each is cancelled.
 * A test puts functions of its own in their place.
 */
export const dialog = {
  async showOpenDialog(...args: [OpenDialogOptions] | [unknown, OpenDialogOptions]) {
    const options = args.at(-1) as OpenDialogOptions
    const several = options.properties?.includes('multiSelections') ? ['--multiple', '--separator=\n'] : []
    const folder = options.properties?.includes('openDirectory') ? ['--directory'] : []
    const chosen = await chooseFile(options, [...several, ...folder])
    return { canceled: chosen === undefined, filePaths: chosen?.split('\n') ?? [] }
  },

  async showSaveDialog(...args: [SaveDialogOptions] | [unknown, SaveDialogOptions]) {
    const options = args.at(-1) as SaveDialogOptions
    const filePath = await chooseFile(options, ['--save', '--confirm-overwrite'])
    return { canceled: filePath === undefined, filePath: filePath ?? '' }
  },

  /** Everything waits until the person has read it. */
  showErrorBox(title: string, content: string): void {
    console.error(`${title}\n${content}`)
    if (app.isReady()) spawnSync('zenity', ['--error', '--no-markup', `--text=${title}\n\n${content}`])
  },
}

function chooseFile(options: OpenDialogOptions | SaveDialogOptions, args: string[]) {
  const filters = (options.filters ?? []).map(({ name, extensions }) => {
    const patterns = extensions.map((extension) => (extension === '*' ? '*' : `*.${extension}`))
    return `--file-filter=${name} | ${patterns.join(' ')}`
  })
  const title = options.title ? [`--title=${options.title}`] : []
  const path = options.defaultPath ? [`--filename=${options.defaultPath}`] : []
  return ask(['--file-selection', ...title, ...path, ...filters, ...args])
}

/** What the person answered, or nothing when they cancelled. */
function ask(args: string[]): Promise<string | undefined> {
  return new Promise((resolve) => {
    execFile('zenity', args, (error, output) => {
      if (error && error.code === 'ENOENT')
        console.error('Dialogs need the program "zenity" on this machine.')
      resolve(error ? undefined : output.trimEnd())
    })
  })
}
