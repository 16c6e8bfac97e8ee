/** The platform leaves out what it does not know, or sends null. */
export interface LoginStatus {
  userId: string | number
  email?: string | null
  phoneNumber?: string | null
  /** "true" where the school can send text messages. */
  isSMSEnabled?: string | boolean | null
}

/** A channel by which the school can send a one-time code. */
export interface Channel {
  type: 'email' | 'phone'
  address: string
  /** The address, masked. */
  shown: string
}

export function channelsOf({ email, phoneNumber, isSMSEnabled }: LoginStatus): Channel[] {
  const phone = (isTrue(isSMSEnabled) && phoneNumber) || ''
  const channels: Channel[] = [
    { type: 'email', address: email ?? '', shown: maskedEmail(email ?? '') },
    { type: 'phone', address: phone, shown: maskedPhone(phone) },
  ]
  return channels.filter(({ address }) => address.trim())
}

export const noChannelText = ({ isSMSEnabled }: LoginStatus) =>
  isTrue(isSMSEnabled) ? 'No Email ID/Mobile number registered for the user' : 'No Email id registered for this user'

const isTrue = (flag: LoginStatus['isSMSEnabled']) => String(flag).toLowerCase() === 'true'

/** Keeps the first and last character of the name: m***a@demo.school. */
const maskedEmail = (email: string) => email.replace(/(?<=^.)(.*)(?=.@[^@]*$)/, hidden)

/** The first two of the first seven digits stay, and all that follow: 98*****501. */
const maskedPhone = (phone: string) => phone.replace(/(?<=^..)(.{1,5})/, hidden)

const hidden = (text: string) => '*'.repeat(text.length)
