/*
 * Sets the directory's page size and builds its path, with a focus flag on request.
 */
import { CUSTOMER_PATHS } from '../customer-paths'

export const CUSTOMER_DIRECTORY_PAGE_SIZE = 10

export const buildCustomerDirectoryPath = ({ focusSearch = false } = {}): string =>
  focusSearch ? `${CUSTOMER_PATHS.directory}?focus=search` : CUSTOMER_PATHS.directory
