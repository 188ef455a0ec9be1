import { createBrowserRouter } from 'react-router'
import { preloadPages } from '@/shell/page/lazy-page'
import { routes } from './routes'

export const appRouter = createBrowserRouter(routes)

// The page's code comes while the service is still being asked who is there.
preloadPages(routes, [appRouter.state.location.pathname])
