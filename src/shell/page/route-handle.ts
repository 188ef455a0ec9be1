import type { IndexRouteObject, NonIndexRouteObject } from 'react-router'
import type { AnyTextKey } from '@/texts'

/** What a route tells the frame around its page. Handles merge from the outermost route down: what a child leaves out it inherits. */
export interface RouteHandle {
  title?: AnyTextKey
  /** The page's parent; may hold route parameters: `/customers/:customerId`. */
  back?: string
  /** Pages that list or show what this one is about. The one that lies right behind in the history is its parent, too. */
  openedFrom?: readonly string[]
  /** A query parameter that may name another parent. */
  backSearchParam?: string
  /** The parent while no business is chosen. */
  backWithoutBusiness?: string
  showBottomNav?: boolean
}

type Handled<Route> = Omit<Route, 'handle' | 'lazy' | 'children'> & { handle?: RouteHandle }

/** One entry of an area's route list. Pages come through `lazyPage`, so that a tap shows the new frame at once. */
export type AppRoute = Handled<IndexRouteObject> | (Handled<NonIndexRouteObject> & { children?: AppRoute[] })
