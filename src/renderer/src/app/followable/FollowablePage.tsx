import type { ReactNode } from 'react'
import type { FollowKey } from '../../../../core/follows/FollowKey'
import { FollowButton } from '../../components/FollowButton'
import { Footer } from '../remote/Footer'
import type { PageReads } from '../remote/usePage'
import styles from './FollowablePage.module.css'
import { LevelMenu } from './LevelMenu'

interface FollowablePageProps {
  page: PageReads
  subject: FollowKey & { kind: 'team' | 'player' | 'competition' }
  name: string
  following: boolean
  onToggle: () => void
  header: ReactNode
  /** Choices of what the page shows; they stand before the Follow button. */
  choices?: ReactNode
  /** Of the data. */
  sources: readonly string[]
  children: ReactNode
}

/** The page of one thing to follow: who it is, the controls, then all there is to know. */
export function FollowablePage(props: FollowablePageProps) {
  const { page, subject, name, following, onToggle } = props
  return (
    <div className={styles.page}>
      <div className={styles.top}>
        {props.header}
        <div className={styles.controls}>
          {props.choices}
          <div className={styles.follow}>
            <FollowButton name={name} following={following} onToggle={onToggle} />
            <LevelMenu page={page} followKey={subject} />
          </div>
        </div>
      </div>
      {props.children}
      <Footer sources={props.sources} />
    </div>
  )
}
