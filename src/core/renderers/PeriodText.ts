/*
 * Spells out short period labels by asking a fixed table first and the baseball renderer second.
 */
import { lookUp } from '../base/lookUp'
import { BaseballRenderer } from './BaseballRenderer'

/**
 * Several labels share the same words because sports name one moment differently, as "PEN", "P"
 * and "Pens" do.
 */
const words: Record<string, string> = {
  '1H': 'First half',
  '2H': 'Second half',
  HT: 'Half time',
  ET: 'Extra time',
  PEN: 'Penalties',
  P: 'Penalties',
  Q1: 'First quarter',
  Q2: 'Second quarter',
  Q3: 'Third quarter',
  Q4: 'Fourth quarter',
  OT: 'Overtime',
  '2OT': 'Second overtime',
  '3OT': 'Third overtime',
  Half: 'Half time',
  '1st': 'First period',
  '2nd': 'Second period',
  '3rd': 'Third period',
  SO: 'Shoot-out',
  'Int.': 'Intermission',
  '1st inns': 'First innings',
  '2nd inns': 'Second innings',
  '1st half': 'First half',
  '2nd half': 'Second half',
  Kicks: 'Kicking competition',
  Pens: 'Penalties',
  S1: 'Set 1',
  S2: 'Set 2',
  S3: 'Set 3',
  S4: 'Set 4',
  S5: 'Set 5',
}

/** The short label of a period in words; a label that needs none stays. */
export const PeriodText = {
  // A label that neither source knows comes back unchanged, and undefined stays undefined, so
  // callers can pass an optional label straight in.
  long: (label?: string): string | undefined =>
    label === undefined
      ? undefined
      : (lookUp(words, label) ?? BaseballRenderer.halfInningWords(label) ?? label),
}
