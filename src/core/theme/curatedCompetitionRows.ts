/*
 * Holds two hand-kept tables that give competitions and esports titles their pattern and colours.
 * Both end each row with the same run of fields, so a reader of either table can treat the look
 * alike once the leading fields are taken off. A football row is told apart by its id, not its
 * name: `Serie A` stands once for Italy and once for Brazil. The look doesn't identify a row
 * either, as `fb:lg:1` and `fb:lg:15` share theirs. A title row starts with a list of slugs, so
 * that both StarCraft games share one entry. Moving a football row changes the order shown.
 */
import type { PatternKind } from './Identity'

/**
 * Spread at the end of a row, so the pattern sits at index 3 in the football table and at index 1
 * in the titles. Colours are numbers of the form 0xRRGGBB, as `RGB.fromHex` takes them; swapping
 * primary and secondary still type-checks. The accent must stay last because a required field
 * can't follow an optional one. Where a row leaves it out it reads as undefined; test for that and
 * not for falsiness, since black is 0.
 */
type Colours = [pattern: PatternKind, primary: number, secondary: number, accent?: number]

/** In the order in which lists show them. */
export const footballRows: readonly [id: string, name: string, country: string, ...Colours][] = [
  ['fb:lg:39', 'Premier League', 'England', 'stripes', 0x37003c, 0xe90052, 0x00ff85],
  ['fb:lg:40', 'Championship', 'England', 'pinstripe', 0x1d2a66, 0xe2e8f0],
  ['fb:lg:45', 'FA Cup', 'England', 'chevrons', 0xe4002b, 0xffffff],
  ['fb:lg:48', 'League Cup', 'England', 'halves', 0x0b1f3a, 0x00a98f],
  ['fb:lg:140', 'La Liga', 'Spain', 'chevrons', 0xff4b44, 0x1b0a2d, 0xffb000],
  ['fb:lg:143', 'Copa del Rey', 'Spain', 'bands', 0xc8102e, 0xf6b40e],
  ['fb:lg:78', 'Bundesliga', 'Germany', 'slash', 0xd20515, 0x0a0a0a, 0xffffff],
  ['fb:lg:81', 'DFB Pokal', 'Germany', 'stripes', 0x0a0a0a, 0xffd700],
  ['fb:lg:135', 'Serie A', 'Italy', 'pinstripe', 0x0b1f5c, 0x00a3e0],
  ['fb:lg:137', 'Coppa Italia', 'Italy', 'bands', 0x1a4d8f, 0xffffff],
  ['fb:lg:61', 'Ligue 1', 'France', 'dotGrid', 0x0a1e3c, 0x1de9b6, 0xe0c070],
  ['fb:lg:66', 'Coupe de France', 'France', 'halves', 0x0055a4, 0xffffff, 0xef4135],
  ['fb:lg:88', 'Eredivisie', 'Netherlands', 'stripes', 0x0e2a6b, 0xff7a00],
  ['fb:lg:94', 'Primeira Liga', 'Portugal', 'bands', 0x006600, 0xffe600, 0xff0000],
  ['fb:lg:144', 'Jupiler Pro League', 'Belgium', 'slash', 0xe30613, 0x0a0a0a],
  ['fb:lg:179', 'Premiership', 'Scotland', 'pinstripe', 0x0a2a6b, 0xffffff],
  ['fb:lg:203', 'Süper Lig', 'Turkey', 'chevrons', 0xe30a17, 0xffffff],
  ['fb:lg:253', 'Major League Soccer', 'USA', 'stripes', 0x0a1e3c, 0xb22234, 0xffffff],
  ['fb:lg:262', 'Liga MX', 'Mexico', 'bands', 0x006847, 0xce1126, 0xffffff],
  ['fb:lg:71', 'Serie A', 'Brazil', 'chevrons', 0x009c3b, 0xffdf00, 0x002776],
  ['fb:lg:128', 'Liga Profesional Argentina', 'Argentina', 'bands', 0x74acdf, 0x0a1e3c, 0xf6b40e],
  ['fb:lg:307', 'Pro League', 'Saudi-Arabia', 'dotGrid', 0x006c35, 0xd4af37],
  ['fb:lg:98', 'J1 League', 'Japan', 'halves', 0xbc002d, 0xffffff],
  ['fb:lg:292', 'K League 1', 'South-Korea', 'slash', 0x0047a0, 0xcd2e3a],
  ['fb:lg:188', 'A-League', 'Australia', 'stripes', 0x00205b, 0xffcd00],
  ['fb:lg:2', 'UEFA Champions League', 'World', 'starfield', 0x061a4a, 0xd9e2f2, 0x35c4ff],
  ['fb:lg:3', 'UEFA Europa League', 'World', 'starfield', 0xf58220, 0x0a0a0a],
  ['fb:lg:848', 'UEFA Europa Conference League', 'World', 'starfield', 0x0b2a1a, 0x3fa535],
  ['fb:lg:5', 'UEFA Nations League', 'World', 'bands', 0x0a2b6b, 0xe6b800],
  ['fb:lg:1', 'World Cup', 'World', 'starfield', 0x1c3f94, 0xd4af37],
  ['fb:lg:4', 'Euro Championship', 'World', 'chevrons', 0x0a2b6b, 0x00b4d8],
  ['fb:lg:9', 'Copa America', 'World', 'chevrons', 0x0c8a44, 0xf2c230],
  ['fb:lg:13', 'CONMEBOL Libertadores', 'World', 'ember', 0x0a0a0a, 0xd4af37],
  ['fb:lg:15', 'FIFA Club World Cup', 'World', 'starfield', 0x1c3f94, 0xd4af37],
]

/** Esports titles by the slugs that matches carry. */
export const titleRows: readonly [slugs: readonly string[], ...Colours][] = [
  [['cs-go'], 'tacticalGrid', 0x1b1f27, 0xf5a623, 0xffe9b0],
  [['valorant'], 'slash', 0xff4655, 0x0f1923, 0xece8e1],
  [['league-of-legends'], 'hexDots', 0x091428, 0xc8aa6e, 0x0ac8b9],
  [['dota-2'], 'ember', 0xb22222, 0xffe2c2, 0xff6a00],
  [['r6-siege'], 'tacticalGrid', 0x1b2b4b, 0xff7a00, 0x3b82f6],
  [['ow'], 'hexDots', 0x43484c, 0xf99e1b, 0xffffff],
  [['starcraft-2', 'starcraft-brood-war'], 'scanlines', 0x04111f, 0x00b4d8, 0x7cf2ff],
  [['rl'], 'chevrons', 0x0b1a33, 0x2e8bff, 0xff6a00],
  [['cod-mw'], 'stripes', 0x1a1d16, 0x9aa68b, 0xff5e00],
  [['mlbb'], 'dotGrid', 0x0c2e8a, 0xf2c230],
  [['kog'], 'dotGrid', 0x0b1f5c, 0xe2b04a, 0xffffff],
  [['fifa', 'ea-sports-fc'], 'pinstripe', 0x0b2a1a, 0x00c853, 0xffffff],
]
