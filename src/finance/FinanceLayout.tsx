import { Navigate, Outlet, useMatch } from 'react-router'
import { Container } from '@/ui/Container'
import { getFinanceHomePath, useFinancePermissions } from './data/permissions'
import { FinanceDenied } from './kit/FinanceStates'

/** Lets in whoever has any finance right; each page asks for its own. The gate above waits until they are known. */
export function FinanceLayout() {
  const homePath = getFinanceHomePath(useFinancePermissions())
  const isAtDesk = useMatch('/finance') !== null
  if (isAtDesk && homePath && homePath !== '/finance') return <Navigate replace to={homePath} />
  return (
    <Container className="has-data-[slot=sticky-action-bar]:pb-0">
      {homePath ? <Outlet /> : <FinanceDenied />}
    </Container>
  )
}
