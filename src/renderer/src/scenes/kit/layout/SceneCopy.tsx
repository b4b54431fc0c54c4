/*
 * Lays out the words chosen by `SceneWords` in two rows, with the block and the big word above and
 * the smaller line below. The team decides both the alignment and the end of the upper row at
 * which the block stands. Being memoised, it is drawn again for its parent only when the
 * presentation object or the line changes, so a fade around it costs no new layout here.
 */
import { memo } from 'react'
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { Theme } from '../../../../../core/theme/Theme'
import { color } from '../Color'
import { HStack } from '../stacks/HStack'
import { VStack } from '../stacks/VStack'
import { Text } from '../text/Text'
import { Block } from './Block'
import { lineFont, SceneCopyMetrics, wordFont } from './SceneCopyMetrics'
import { SceneWords } from './SceneWords'

const { wordGap, wordMinimumScale, wordSpace, lineGap, lineMinimumScale } = SceneCopyMetrics

const alignments = { home: 'leading', away: 'trailing', none: 'center' } as const

/** A scene's words: the side's block, the big word and the line under them. They stand still while a scene plays. */
export const SceneCopy = memo(function SceneCopy(props: { presentation: ScenePresentation; line?: string }) {
  const { presentation } = props
  const { team, word, line, lineIsBright } = SceneWords.make(presentation, props.line)
  // Without a team this is undefined, and neither place below shows a block.
  const block = team && <Block presentation={presentation} side={team} />
  return (
    <VStack alignment={alignments[team ?? 'none']} spacing={lineGap}>
      <HStack spacing={wordGap}>
        {team === 'home' && block}
        <Text
          font={wordFont}
          color={color(Theme.fg)}
          lineLimit={1}
          minimumScaleFactor={wordMinimumScale}
          style={{ wordSpacing: `${wordSpace}em` }}
        >
          {word}
        </Text>
        {team === 'away' && block}
      </HStack>
      {line !== undefined && (
        <Text
          font={lineFont}
          color={color(lineIsBright ? Theme.fg : Theme.muted)}
          lineLimit={1}
          minimumScaleFactor={lineMinimumScale}
        >
          {line}
        </Text>
      )}
    </VStack>
  )
})
