/** What the system tells a page in each theme. A contrast theme has a dark ground or a light one. */
export const themes = {
  light: { 'prefers-color-scheme': 'light' },
  dark: { 'prefers-color-scheme': 'dark' },
  'contrast-dark': { 'prefers-color-scheme': 'dark', 'forced-colors': 'active' },
  'contrast-light': { 'prefers-color-scheme': 'light', 'forced-colors': 'active' },
}

/** The themes of a list such as "dark,contrast", which has both contrast themes. */
export function themesNamed(list) {
  return list.split(',').flatMap((wanted) => {
    const found = Object.keys(themes).filter((name) => `${name}-`.startsWith(`${wanted}-`))
    if (found.length === 0) throw new Error(`There is no theme ${wanted}.`)
    return found
  })
}
