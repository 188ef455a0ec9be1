import { createHash, randomInt, randomUUID } from 'node:crypto'
import type {
  AppointmentCompletionSource,
  AppointmentSource,
  AppointmentStatus,
  UserStatus,
} from '@/shared/lib/api/openapi/enumerations'
import type { AppointmentNotification, AppointmentService } from '@/shared/lib/api/openapi/records/appointments'
import type { BookingSettings } from '@/shared/lib/api/openapi/records/booking'
import type { BusinessSettings } from '@/shared/lib/api/openapi/records/business'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import type { BlockedTime, WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { signInCode } from './accounts'
import type { Area } from './area'
import { type Clock, MINUTE_MS } from './clock'
import type { Events } from './events'
import type { Fault } from './http/faults'
import type { PermissionCode } from './permissions'
import { Table } from './table'

export interface StoredUser {
  id: string
  phone: string
  name: string
  email: string | null
  isEmailVerified: boolean
  status: UserStatus
  passwordHash: string | null
  referralCode: string
  /** Whose referral code the user came with. */
  invitedBy?: string
  createdAt: string
}

export interface StoredBusiness {
  id: string
  ownerId: string
  createdAt: string
  settings: BusinessSettings
  booking: { isActive: boolean; rules: Required<NonNullable<BookingSettings['rules']>> }
  /** Empty until the business has set its hours. */
  schedule: readonly WorkingHoursRow[]
  smsCredits: number
  /** Rials. */
  wallet: { charged: number; gifted: number }
}

export interface StoredMember {
  id: string
  businessId: string
  userId: string
  isActive: boolean
  description: string | null
  notes: string | null
  createdAt: string
  permissions: readonly PermissionCode[]
  serviceIds: readonly string[]
  /** Empty while the member keeps the hours of the business. */
  schedule: readonly WorkingHoursRow[]
}

/** Which follow-ups a service has, what it is called in the catalogue: found when the service is shown. */
export interface StoredService extends Omit<Service, 'maintenanceServices' | 'category' | 'isMaintenanceService'> {
  businessId: string
  duration: number
  isActive: boolean
}

/** A customer's visits are counted when the customer is shown. */
export interface StoredCustomer extends Omit<Customer, 'visitCount' | 'lastVisitDate' | 'stats'> {
  businessId: string
}

export interface StoredVisit {
  id: string
  businessId: string
  customerId: string
  status: AppointmentStatus
  source: AppointmentSource
  completionSource: AppointmentCompletionSource | null
  startAt: string
  endAt: string
  /** One stretch for each service, in cart order. */
  items: readonly { id: string; startAt: string; endAt: string; serviceId: string; personnelId: string }[]
  services: readonly AppointmentService[]
  notes: string | null
  rejectionReason: string | null
  notifications: readonly AppointmentNotification[]
  createdAt: string
  /** What members did with it, first to last. */
  history: readonly { action: string; by: string; at: string }[]
}

export interface StoredBlockedTime extends Omit<BlockedTime, 'personnelName'> {
  businessId: string
}

export interface StoredNotification extends Notification {
  userId: string
}

export interface StoredInvite {
  id: string
  businessId: string
  token: string
  phone: string
  displayName: string
  message: string | null
  serviceIds: readonly string[]
  createdAt: string
  expiresAt: string
  isActive: boolean
  acceptedAt: string | null
}

/** A message that went out, waits for credit or failed. */
export interface StoredSms {
  id: string
  businessId: string
  type: string
  recipientPhone: string
  status: 'sent' | 'pending' | 'failed'
  sentAt: string
}

export interface Session {
  id: string
  userId: string
  refreshToken: string
  expiresAt: number
}

export type CodePurpose = 'sign-in' | 'new password' | 'e-mail'

export interface SentCode {
  id: string
  /** The phone number or e-mail address that the code went to. */
  to: string
  purpose: CodePurpose
  code: string
  sentAt: number
  wrongTries: number
}

interface Copyable {
  copy: () => Copyable
}

/** Everything that the seed fills and a salon then changes. */
export class Records {
  users = new Table<StoredUser>()
  businesses = new Table<StoredBusiness>()
  members = new Table<StoredMember>()
  services = new Table<StoredService>()
  customers = new Table<StoredCustomer>()
  visits = new Table<StoredVisit>()
  blockedTimes = new Table<StoredBlockedTime>()
  notifications = new Table<StoredNotification>()
  invites = new Table<StoredInvite>()
  sms = new Table<StoredSms>()
  /** The tables of single areas, each under the function that `defineTable` gave for it. */
  readonly areaTables = new Map<unknown, Copyable>()

  constructor(from?: Records) {
    if (!from) return
    this.users = from.users.copy()
    this.businesses = from.businesses.copy()
    this.members = from.members.copy()
    this.services = from.services.copy()
    this.customers = from.customers.copy()
    this.visits = from.visits.copy()
    this.blockedTimes = from.blockedTimes.copy()
    this.notifications = from.notifications.copy()
    this.invites = from.invites.copy()
    this.sms = from.sms.copy()
    for (const [key, table] of from.areaTables) this.areaTables.set(key, table.copy())
  }
}

/** A table of an area's own, in every seed and salon: `const tickets = defineTable<StoredTicket>()`, then `tickets(salon).all()`. */
export function defineTable<Row extends { id: string }>(): (records: Records) => Table<Row> {
  return function tableOf(records) {
    if (!records.areaTables.has(tableOf)) records.areaTables.set(tableOf, new Table<Row>())
    // Only this function writes under its own key.
    return records.areaTables.get(tableOf) as Table<Row>
  }
}

/** Those who were removed from a team. Their visits still name them. */
export const formerMembers = defineTable<StoredMember>()

/** What an area keeps for each salon beside its records, such as the switches of its controls. No seed fills it. */
export function defineState<State extends object>(create: () => State): (salon: Salon) => State {
  const states = new WeakMap<Salon, State>()
  return (salon) => {
    const state = states.get(salon) ?? create()
    states.set(salon, state)
    return state
  }
}

/** The salon that `npm start` opens: whoever sends no name is in it. */
export const SHOWCASE = 'default'

/** One world of the demo: its records, its clock, who is signed in, and what the control told it to do. */
export class Salon extends Records {
  readonly sessions = new Map<string, Session>()
  readonly accessTokens = new Map<string, { sessionId: string; expiresAt: number }>()
  readonly resetTokens = new Map<string, string>()
  readonly codes = new Map<string, SentCode>()
  readonly files = new Map<string, File>()
  /** How often each endpoint was called, under its own pattern. */
  readonly calls = new Map<string, number>()
  faults: Fault[] = []
  accessTokenLife = 15 * MINUTE_MS

  constructor(
    readonly name: string,
    readonly clock: Clock,
    seed: Records,
    private readonly areas: readonly Area[],
  ) {
    super(seed)
  }

  /** People wait here in real time, where a journey sets the clock. */
  get isShowcase(): boolean {
    return this.name === SHOWCASE
  }

  catchUp(): void {
    for (const area of this.areas) area.catchUp?.(this)
  }

  tell<Name extends keyof Events>(name: Name, event: Events[Name]): void {
    for (const area of this.areas) area.on?.[name]?.(this, event)
  }

  newCode(): string {
    return this.isShowcase ? signInCode : String(randomInt(100_000, 1_000_000))
  }
}

export const newId = (): string => randomUUID()

export const hashPassword = (userId: string, password: string): string =>
  createHash('sha256').update(`${userId}:${password}`).digest('hex')
