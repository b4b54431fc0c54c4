import styles from './StepHeading.module.css'

interface StepHeadingProps {
  title: string
  line?: string
}

/** What a step opens with. The frame gives it the focus, so that everybody starts at the top. */
export function StepHeading({ title, line }: StepHeadingProps) {
  return (
    <div className={styles.heading}>
      <h2 className={styles.title} tabIndex={-1} data-step-heading="">
        {title}
      </h2>
      {line && <p className={styles.line}>{line}</p>}
    </div>
  )
}
