import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { TestInfo } from '@playwright/test'
import { matchPath } from 'react-router'

/** Reading the app's table takes seconds, so it is done once in a run and left here for every area's sweep. */
const fileOf = ({ project }: TestInfo) => join(project.outputDir, 'route-table.json')

export function saveRouteTable(info: TestInfo, table: string[]): void {
  mkdirSync(info.project.outputDir, { recursive: true })
  writeFileSync(fileOf(info), JSON.stringify(table))
}

export const loadRouteTable = (info: TestInfo): string[] => JSON.parse(readFileSync(fileOf(info), 'utf8'))

/** Whether a page of its own answers the address: what only a star catches is lost, and so is an id that was missing. */
export function leadsSomewhere(address: string, table: string[]): boolean {
  const { pathname } = new URL(address, 'http://app')
  if (/\/(undefined|null)(\/|$)/.test(pathname)) return false
  return table.some((pattern) => !pattern.endsWith('*') && matchPath(pattern, pathname))
}
