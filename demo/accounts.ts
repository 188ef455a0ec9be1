/** Who can sign in to the demo salon. They share one password. */
const password = 'Salon-1405'

export const owner = { name: 'نگار رستمی', phone: '09121234567', password }
export const manager = { name: 'مهسا کریمی', phone: '09122345678', password }
export const receptionist = { name: 'الهام صادقی', phone: '09123456789', password }
export const specialist = { name: 'شیوا احمدی', phone: '09124567890', password }
export const secondSpecialist = { name: 'پریسا مرادی', phone: '09125678901', password }
/** Belongs to no business yet; an invitation to the salon waits for her. */
export const newcomer = { name: 'مینا جعفری', phone: '09126789012', password }
/** Has never set a password. */
export const withoutPassword = { name: 'سمیرا نوری', phone: '09127890123', password: null }
export const suspended = { name: 'لیلا قاسمی', phone: '09128901234', password }
export const unregisteredPhone = '09129012345'

/** The invitation that waits for the newcomer: /join/<token>. */
export const invitationToken = 'toranj-invites-mina'

/** Every code of the salon that `npm start` opens is this one; other salons send codes of their own. */
export const signInCode = '123456'
