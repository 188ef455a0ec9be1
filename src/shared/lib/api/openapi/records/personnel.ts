export interface PersonnelUser {
  id: string
  name?: string | null
  email?: string | null
  phone?: string | null
}

/** One member of a business's team. */
export interface BusinessPersonnel {
  id: string
  businessId: string
  isActive: boolean
  /** Skills and specialities. */
  description?: string | null
  /** For the business alone. */
  notes?: string | null
  createdAt: string
  member?: PersonnelUser
  owner?: PersonnelUser
  assignedServices?: { id: string; name?: string }[]
}

export type PersonnelChanges = Partial<Pick<BusinessPersonnel, 'description' | 'notes' | 'isActive'>>

export interface PersonnelInvite {
  id: string
  invitedDisplayName?: string | null
  /** The last digits of the invited number. */
  invitedPhoneSuffix?: string | null
  createdAt: string
  isActive: boolean
  acceptedAt?: string | null
}

export interface CreatePersonnelInviteRequest {
  phone: string
  invitedDisplayName: string
  message?: string
  serviceIds: string[]
}

export interface CreatedPersonnelInvite {
  /** The address that the invited person opens. It is told only this once. */
  link?: string | null
}

/** What an invited person sees before accepting. */
export interface PersonnelJoinPreview {
  isValid: boolean
  error?: string | null
  /** The business's name. */
  name?: string | null
  /** Who invites. */
  owner?: string | null
  message?: string | null
  invitedDisplayName?: string | null
  invitedPhoneSuffix?: string | null
}
