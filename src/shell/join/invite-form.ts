/** What a manager fills in to invite a member of staff. */
export interface InviteFormValues {
  phone: string
  invitedDisplayName: string
  message: string
  locationIds: string[]
  serviceIds: string[]
}

export const INVITE_FORM_DEFAULTS: InviteFormValues = {
  phone: '',
  invitedDisplayName: '',
  message: '',
  locationIds: [],
  serviceIds: [],
}
