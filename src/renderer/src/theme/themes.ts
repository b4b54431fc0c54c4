/*
 * Builds the control kit's light, dark and high-contrast themes from one pair of accent shades.
 * The pair becomes a brand ramp, from which the kit makes a full light and a full dark theme.
 * Shared values, text colours and accent fills are then spread over each, and the later entry
 * wins. The contrast theme takes over the font alone and ignores the accent.
 */
import {
  createDarkTheme,
  createLightTheme,
  type Theme,
  teamsHighContrastTheme,
} from '@fluentui/react-components'
import { type AccentPair, brandRamp } from './accent'
import { textOn } from './colours'

const fontFamilyBase = "'Segoe UI Variable Text', 'Segoe UI', system-ui, sans-serif"

const common = {
  fontFamilyBase,
  borderRadiusMedium: '4px',
  borderRadiusLarge: '8px',
  borderRadiusXLarge: '8px',
  // On a dark page the shadow alone doesn't part a menu from what lies below.
  colorTransparentStroke: 'var(--hairline)',
}

/** The control kit's themes in the person's accent colour. */
export function buildThemes(accent: AccentPair): { light: Theme; dark: Theme; contrast: Theme } {
  // Step 100 is the dark accent itself, so in the dark theme hover goes one step lighter, to 110,
  // and pressed one step darker, to 90.
  const ramp = brandRamp(accent)
  return {
    light: {
      ...createLightTheme(ramp),
      ...common,
      ...foregrounds('#1B1B1B', '#5C5C5C'),
      ...accented(accent.light),
      colorNeutralStroke1: '#E0E0E0',
      colorNeutralStroke1Hover: '#D4D4D4',
      colorNeutralStroke1Pressed: '#CCCCCC',
      colorNeutralStroke2: '#EBEBEB',
    },
    dark: {
      ...createDarkTheme(ramp),
      ...common,
      ...foregrounds('#FFFFFF', '#C5C5C5'),
      ...accented(accent.dark),
      colorNeutralBackground1: '#2D2D2D',
      colorNeutralBackground1Hover: '#323232',
      colorNeutralBackground1Pressed: '#282828',
      colorNeutralStroke1: '#454545',
      colorNeutralStroke1Hover: '#505050',
      colorNeutralStroke1Pressed: '#3D3D3D',
      colorNeutralStroke2: '#3A3A3A',
      colorBrandBackgroundHover: ramp[110],
      colorBrandBackgroundPressed: ramp[90],
      colorBrandBackgroundSelected: ramp[90],
      colorBrandForeground1: accent.dark,
      colorBrandForegroundLink: accent.dark,
    },
    contrast: { ...teamsHighContrastTheme, fontFamilyBase },
  }
}

function foregrounds(text: string, muted: string) {
  return {
    colorNeutralForeground1: text,
    colorNeutralForeground2: text,
    colorNeutralForeground2Hover: text,
    colorNeutralForeground2Pressed: text,
    colorNeutralForeground3: muted,
  }
}

/**
 * The text colour is worked out from the fill, so the two can't drift apart: white on #005FB8,
 * black on #60CDFF.
 */
function accented(fill: string) {
  return {
    colorNeutralForegroundOnBrand: textOn(fill),
    colorBrandBackground: fill,
    colorCompoundBrandBackground: fill,
    colorCompoundBrandStroke: fill,
  }
}
