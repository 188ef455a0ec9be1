/*
 * Shows release notes in a drawer, either once after an update or as the whole history on request.
 * Both sheets choose their releases and hand them to one shared drawer, which draws a section for
 * each. Closing that drawer by either way stores the running version as seen, and this is what
 * keeps the news from coming back at the next start. The news sheet opens itself, while the
 * history is opened and closed by its caller.
 */
import { Check, Sparkles } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/session/account/AuthContext'
import { appConfig } from '@/shared/app-config'
import { joinClassNames } from '@/shared/class-names'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { Badge } from '@/ui/Badge'
import { Button } from '@/ui/Button'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { useIsQuietMoment } from '../page/quiet-moment'
import type { ChangelogRelease, ChangeType } from './releases'
import { readSeenVersion, rememberVersion } from './seen-version'
import { getReleasesSince, VISIBLE_RELEASES } from './versions'

const { version } = appConfig.app

/** A first start is told of the newest release alone. */
function getUnseenReleases(): readonly ChangelogRelease[] {
  // The stored value is of unknown type, so anything but a string counts as a first start. A
  // string that matches no listed release yields all visible ones. The slice relies on the list
  // having the newest release first.
  const seen = readSeenVersion()
  return typeof seen === 'string' ? getReleasesSince(seen) : VISIBLE_RELEASES.slice(0, 1)
}

export function NewReleasesSheet() {
  const { t } = useTranslation('common')
  // Worked out once, when the sheet mounts, and then kept. Closing stores the running version, so
  // a fresh reading at that point would find nothing new and empty the drawer while it is still on
  // screen.
  const [releases] = useState(getUnseenReleases)
  // Moves only from waiting to open to closed. Nothing leads back to waiting, so a later quiet
  // moment can't open the sheet again.
  const [state, setState] = useState<'waiting' | 'open' | 'closed'>('waiting')
  // Between two steps of the sign-in there is no quiet moment.
  const { canAccessApp } = useAuth()
  // The hook stands to the left of the && so that it runs on each render, as React demands of
  // hooks.
  const isQuiet = useIsQuietMoment() && canAccessApp
  // Set during render, which React allows for a component's own state; the test for waiting ends
  // the repetition after one extra pass. Once open, the sheet stays so even if the moment is no
  // longer quiet.
  if (state === 'waiting' && isQuiet && releases.length > 0) setState('open')
  useEffect(() => {
    // With nothing to show there is no closing that could store the version. If 1.30.0 was seen
    // and only the patch 1.30.1 came after it, the list is empty and the version is remembered at
    // once.
    if (releases.length === 0) rememberVersion()
  }, [releases])
  return (
    <ChangelogSheet
      isOpen={state === 'open'}
      onClose={() => setState('closed')}
      title={t('changelog.newVersionTitle')}
      description={t('changelog.welcomeVersion', { version })}
      releases={releases}
    />
  )
}

export function HistorySheet({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const { t } = useTranslation('common')
  // Takes all visible releases, whatever was seen before. Patches are missing here as well, since
  // they were filtered out of that list.
  return (
    <ChangelogSheet
      isOpen={isOpen}
      onClose={onClose}
      title={t('changelog.historyTitle')}
      description={t('changelog.currentVersion', { version })}
      releases={VISIBLE_RELEASES}
    />
  )
}

interface ChangelogSheetProps {
  isOpen: boolean
  onClose: () => void
  title: string
  description: string
  releases: readonly ChangelogRelease[]
}

function ChangelogSheet({ isOpen, onClose, title, description, releases }: ChangelogSheetProps) {
  const { t } = useTranslation('common')
  const close = () => {
    // Stored on closing and not on opening, so a reload while the news is still open tells it
    // again. Closing the history counts as having been told too.
    rememberVersion()
    onClose()
  }
  return (
    <ResponsiveDrawer
      open={isOpen}
      onOpenChange={(open) => {
        // Only closing is handled, because opening is decided by the parent through isOpen.
        if (!open) close()
      }}
      title={title}
      description={description}
      footer={
        <Button className="w-full" onClick={close}>
          <Check aria-hidden />
          {t('changelog.gotIt')}
        </Button>
      }
    >
      <span className="mx-auto mb-5 flex size-14 items-center justify-center rounded-full bg-accent text-white">
        <Sparkles aria-hidden className="size-6" strokeWidth={1.75} />
      </span>
      <div className="flex flex-col gap-7">
        {releases.map((release) => (
          <ReleaseNotes key={release.version} release={release} />
        ))}
      </div>
    </ResponsiveDrawer>
  )
}

/**
 * The Record type makes the compiler ask for a style as soon as a new kind of change is added.
 */
const CHANGE_TYPE_STYLES: Record<ChangeType, string> = {
  added: 'bg-accent-tint text-accent-deep',
  changed: 'bg-line text-ink-2',
  fixed: 'bg-line text-ink',
  removed: 'bg-control text-ink',
  security: 'bg-accent-edge text-accent-deep',
  deprecated: 'bg-line text-ink-3',
}

/**
 * A missing title or an empty list of changes is left out. The description serves as the key of
 * its row, so two changes of one release must not share the same text.
 */
function ReleaseNotes({ release }: { release: ChangelogRelease }) {
  const { t } = useTranslation('common')
  return (
    <section aria-label={release.version}>
      <header className="flex items-center gap-2">
        <Badge variant="secondary" dir="ltr" className="font-latin">
          v{release.version}
        </Badge>
        {release.title && <h3 className="min-w-0 truncate font-semibold text-body-2">{release.title}</h3>}
        <time dateTime={release.date} className="ms-auto shrink-0 text-caption text-ink-3">
          {formatPersianDate(release.date, 'YYYY/MM/DD')}
        </time>
      </header>
      {release.changes.length > 0 && (
        <ul className="mt-2 flex flex-col gap-2">
          {release.changes.map(({ type, description }) => (
            <li key={description} className="flex items-start gap-2.5 rounded-control bg-sunken px-3 py-2.5">
              <Badge size="sm" className={joinClassNames('mt-0.5 w-17', CHANGE_TYPE_STYLES[type])}>
                {t(`changelog.types.${type}`)}
              </Badge>
              <p className="min-w-0 text-body-2">{description}</p>
            </li>
          ))}
        </ul>
      )}
    </section>
  )
}
