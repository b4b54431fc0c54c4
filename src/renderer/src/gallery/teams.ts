/*
 * Builds the sample sides once, as the module loads, from a name, a short code and two colours
 * each, and gives one of them a crest drawn as an inline SVG. A separate helper narrows any side
 * to the fields that a row or table takes, leaving the short code out.
 */
import type { Side } from '../components/identity/Side'

/** The samples' sides, in the colours that the app gives them. */
export const teams = {
  arsenal: team('Arsenal', 'ARS', '#EF0107', '#FFFFFF'),
  chelsea: { ...team('Chelsea', 'CHE', '#034694', '#FFFFFF'), crest: shield('#034694', '#FFFFFF') },
  navi: team('Natus Vincere', 'NAVI', '#FFF200', '#000000'),
  faze: team('FaZe Clan', 'FAZE', '#E43D30', '#000000'),
  spirit: team('Team Spirit', 'TS', '#3D5AFE', '#FFFFFF'),
  girona: team('Girona', 'GIR', '#CD2534', '#FFFFFF'),
  sevilla: team('Sevilla', 'SEV', '#FFFFFF', '#000000'),
  leeds: team('Leeds United', 'LEE', '#1D428A', '#FFFFFF'),
  liverpool: team('Liverpool', 'LIV', '#C8102E', '#FFFFFF'),
  spurs: team('Tottenham Hotspur', 'TOT', '#2B3F86', '#FFFFFF'),
  madrid: team('Real Madrid', 'RMA', '#D4AF37', '#000000'),
  barcelona: team('Barcelona', 'BAR', '#A50044', '#FFFFFF'),
  city: team('Manchester City', 'MCI', '#6CABDD', '#000000'),
  villa: team('Aston Villa', 'AVL', '#7A003C', '#FFFFFF'),
}

/** A team as it enters a row or a table. */
export function row({ name, primary, ink, crest }: Side): Side {
  // Without a crest nothing is spread, so the key is absent instead of holding undefined.
  return { name, primary, ink, ...(crest && { crest }) }
}

/**
 * A hoisted declaration, because `teams` above already calls it while the module loads; an arrow
 * function in a `const` would throw there.
 */
function team(name: string, code: string, primary: string, ink: string) {
  return { name, code, primary, ink }
}

/** A crest that needs no server. */
function shield(fill: string, band: string): string {
  const outline = 'M16 2 4 6v9c0 7.2 5 12.6 12 15 7-2.4 12-7.8 12-15V6z'
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32">` +
    `<path d="${outline}" fill="${fill}" stroke="${band}" stroke-width="2"/>` +
    `<path d="M9 12h14v4H9z" fill="${band}"/></svg>`
  // Encoding turns the "#" of the colours into "%23"; left bare, it would start the URL's fragment
  // and cut the picture off.
  return `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`
}
