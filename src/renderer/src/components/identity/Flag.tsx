import type { ArtworkKind } from '../../../../core/model/Artwork'
import { FlagAsset } from '../../../../core/theme/FlagAsset'
import styles from './Flag.module.css'
import { flagUrl } from './flagUrl'

interface FlagProps {
  /** A country's code. */
  code?: string | undefined
  /** The kinds of artwork in force. */
  kinds: ReadonlySet<ArtworkKind>
  /** In pixels. */
  height?: number
}

/** A country's flag beside its name. One that there isn't takes no room. */
export function Flag({ code, kinds, height = 10 }: FlagProps) {
  const file = FlagAsset.visibleName(code, kinds)
  const address = file && flagUrl(file)
  if (!address) return null
  const size = { width: Math.round((height * 4) / 3), height }
  return <img className={styles.flag} {...size} src={address} alt="" loading="lazy" draggable={false} />
}
