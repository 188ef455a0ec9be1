/*
 * Frames a notice with the same container and sticky bar as a page, and offers one way out, to the
 * staff list.
 */
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { PageContent } from '@/ui/screens/PageContent'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { PERSONNEL_PATH } from '../member/personnel-detail-paths'

/** Takes the place of the staff invitation's form when there is none to show. */
export function InviteNoticeFrame({ children, cancelLabel }: { children: ReactNode; cancelLabel: string }) {
  // The link replaces the current history entry, so going back from the staff list does not lead
  // to this notice again.
  return (
    <Container className="pb-0">
      <PageContent>{children}</PageContent>
      <StickyActionBar>
        <Button asChild variant="outline" className="w-full">
          <Link replace to={PERSONNEL_PATH}>
            {cancelLabel}
          </Link>
        </Button>
      </StickyActionBar>
    </Container>
  )
}
