/** Something that others made and the program includes. */
export interface Acknowledgement {
  name: string
  licence: string
  /** The licence as it is installed; without one, the page that has it. */
  text?: string | undefined
  link?: string
}

/** A build may lack some of them. */
const texts = import.meta.glob<string>(
  [
    '../../../../../../resources/flags/LICENSE.txt',
    '../../../../../../resources/fonts/OFL.txt',
    '../../../../../../resources/titles/NOTICE.txt',
  ],
  { eager: true, import: 'default', query: '?raw' },
)

export const acknowledgements: readonly Acknowledgement[] = [
  { name: 'flag-icons', licence: 'MIT', text: installed('flags/LICENSE.txt') },
  { name: 'Archivo', licence: 'SIL Open Font License 1.1', text: installed('fonts/OFL.txt') },
  { name: 'Game logos', licence: 'Trademarks', text: installed('titles/NOTICE.txt') },
  { name: 'Electron', licence: 'MIT', link: 'https://github.com/electron/electron/blob/main/LICENSE' },
  { name: 'React', licence: 'MIT', link: 'https://github.com/facebook/react/blob/main/LICENSE' },
]

function installed(file: string): string | undefined {
  return Object.entries(texts).find(([path]) => path.endsWith(`/${file}`))?.[1]
}
