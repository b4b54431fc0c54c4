/** A key with those held beside it, as the X server numbers them. */
export interface Keys {
  keycode: number
  modifiers: number
}

const shift = 1
const modifierBits: Record<string, number> = {
  shift,
  control: 4,
  ctrl: 4,
  commandorcontrol: 4,
  cmdorctrl: 4,
  alt: 8,
  option: 8,
  super: 64,
  meta: 64,
  command: 64,
  cmd: 64,
  altgr: 128,
}

/** Key symbols of the keys that have names; every other key is named by what it types. */
const symbols: Record<string, number> = {
  plus: 0x2b,
  space: 0x20,
  tab: 0xff09,
  capslock: 0xffe5,
  numlock: 0xff7f,
  scrolllock: 0xff14,
  backspace: 0xff08,
  delete: 0xffff,
  insert: 0xff63,
  return: 0xff0d,
  enter: 0xff0d,
  up: 0xff52,
  down: 0xff54,
  left: 0xff51,
  right: 0xff53,
  home: 0xff50,
  end: 0xff57,
  pageup: 0xff55,
  pagedown: 0xff56,
  escape: 0xff1b,
  esc: 0xff1b,
  printscreen: 0xff61,
  volumeup: 0x1008ff13,
  volumedown: 0x1008ff11,
  volumemute: 0x1008ff12,
  mediaplaypause: 0x1008ff14,
  mediastop: 0x1008ff15,
  mediaprevioustrack: 0x1008ff16,
  medianexttrack: 0x1008ff17,
  numdec: 0xffae,
  numadd: 0xffab,
  numsub: 0xffad,
  nummult: 0xffaa,
  numdiv: 0xffaf,
  ...Object.fromEntries(Array.from({ length: 10 }, (_, digit) => [`num${digit}`, 0xffb0 + digit])),
  ...Object.fromEntries(Array.from({ length: 24 }, (_, index) => [`f${index + 1}`, 0xffbe + index])),
}

/**
 * The keys of an accelerator such as "Control+Alt+T"; none when this keyboard lacks the key.
 * @param keyboard the symbols of each key code: alone, then with Shift
 */
export function keysOf(accelerator: string, keyboard: number[][]): Keys | undefined {
  const names = accelerator.toLowerCase().split('+')
  const key = names.pop() ?? ''
  const held = names.map((name) => modifierBits[name])
  const symbol = key.length === 1 ? key.charCodeAt(0) : symbols[key]
  if (symbol === undefined || held.includes(undefined))
    throw new TypeError(`Error processing argument at index 0, conversion failure from ${accelerator}`)
  const modifiers = held.reduce<number>((all, one) => all | one!, 0)
  const alone = keyboard.findIndex((typed) => typed[0] === symbol)
  if (alone >= 0) return { keycode: alone, modifiers }
  const shifted = keyboard.findIndex((typed) => typed[1] === symbol)
  if (shifted < 0) return undefined
  // The digits of the number pad are typed with Num Lock, not with Shift.
  return { keycode: shifted, modifiers: symbol < 0x100 ? modifiers | shift : modifiers }
}
