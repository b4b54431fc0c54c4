import { codecApi, enumCodec, type TypeOf } from '../json/codec'

const mode = codecApi(enumCodec(['iconOnly', 'countdown', 'liveScore']))

/** Kept for the files that hold it; nothing reads it. */
export type MenuBarMode = TypeOf<typeof mode>

const titles: Record<MenuBarMode, string> = {
  iconOnly: 'Icon only',
  countdown: 'Next match countdown',
  liveScore: 'Live score',
}

export const MenuBarMode = { ...mode, title: (value: MenuBarMode): string => titles[value] }
