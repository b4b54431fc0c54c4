import type { ReactNode } from 'react'
import type { Sport } from '../../../../core/model/Sport'
import { SportStyle } from '../../../../core/model/SportStyle'
import { glyphFor } from '../../components/identity/glyphFor'

/** What stands for a sport on its tile and its pill, as large as these draw their icons. */
export function sportIcon(sport: Sport): ReactNode {
  const Glyph = glyphFor(SportStyle.of(sport).glyph)
  return <Glyph />
}
