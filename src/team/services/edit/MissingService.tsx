import { Link } from 'react-router'
import { Button } from '@/ui/Button'
import { PageStateScreen } from '@/ui/screens/StateScreen'

/** In place of the form of a service that isn't there. */
export function MissingService({ title, way, to }: { title: string; way: string; to: string }) {
  return (
    <PageStateScreen variant="not-found" title={title}>
      <Button asChild variant="outline" size="sm">
        <Link to={to}>{way}</Link>
      </Button>
    </PageStateScreen>
  )
}
