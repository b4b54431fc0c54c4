/*
 * Offers the export of the follows to a file and the import from one, as two cards. Both buttons
 * go through run, which lets one job work at a time, disables both buttons meanwhile and shows the
 * text that the job returns. An import that can be read says nothing here and leads to a preview
 * screen instead.
 */
import { Button } from '@fluentui/react-components'
import { ArrowDownloadRegular } from '@fluentui/react-icons/svg/arrow-download'
import { ArrowUploadRegular } from '@fluentui/react-icons/svg/arrow-upload'
import { useRef, useState } from 'react'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { api } from '../../../app/bridge'
import { nav } from '../../../app/navigation/nav'
import { warn } from '../../../app/warn'
import { SettingsCard } from '../../../components/settings/SettingsCard'

/**
 * Looked up by the export's answer. A cancelled export has nothing to tell.
 */
const exportWords = {
  saved: SettingsCopy.followsSaved,
  failed: SettingsCopy.followsNotSaved,
  cancelled: undefined,
}

interface Shown {
  busy: boolean
  /** What came of the last try, where there is something to say. */
  message?: string | undefined
}

/** The follows as a file, out and in. A line under the first tells how either went. */
export function FollowFiles() {
  // A ref changes at once, whereas the state that a second press sees may still be that of the
  // last drawing.
  const isBusy = useRef(false)
  const [shown, setShown] = useState<Shown>({ busy: false })

  /** Two presses may come before the buttons are drawn disabled. */
  const run = async (work: () => Promise<string | undefined>) => {
    if (isBusy.current) return
    isBusy.current = true
    // Without a message here, the outcome of the previous try goes away as the new one starts.
    setShown({ busy: true })
    const message = await work().catch(warn)
    // A failed job gets here too, since catch turns the failure into a value. Otherwise both
    // buttons would stay blocked.
    isBusy.current = false
    setShown({ busy: false, message: message ?? undefined })
  }
  return (
    <>
      <SettingsCard
        icon={<ArrowUploadRegular />}
        title={SettingsCopy.exportFollowsTitle}
        description={shown.message}
        tellsOutcome
        control={
          <Button disabledFocusable={shown.busy} onClick={() => run(exportFollows)}>
            {SettingsCopy.exportFollows}
          </Button>
        }
      />
      <SettingsCard
        icon={<ArrowDownloadRegular />}
        title={SettingsCopy.importFollowsTitle}
        control={
          <Button disabledFocusable={shown.busy} onClick={() => run(importFollows)}>
            {SettingsCopy.importFollows}
          </Button>
        }
      />
    </>
  )
}

async function exportFollows(): Promise<string | undefined> {
  return exportWords[await api.packs.exportFollows()]
}

async function importFollows(): Promise<string | undefined> {
  const answer = await api.packs.importFollows()
  if (answer.kind === 'preview') nav.push({ kind: 'followPack', preview: answer.preview })
  // Only an unreadable file gets a line; after any other answer the line stays empty.
  return answer.kind === 'unreadable' ? SettingsCopy.notFollowsFile : undefined
}
