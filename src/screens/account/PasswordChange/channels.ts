export interface LoginStatus {
  userId: string | number
  email?: string
  phoneNumber?: string
  /** "true" where the school can send text messages. */
  isSMSEnabled?: string | boolean
}

/** A channel by which the school can send a one-time code. */
export interface Channel {
  type: 'email' | 'phone'
  address: string
  /** The address, masked. */
  shown: string
}

export function channelsOf({ email = '', phoneNumber = '', isSMSEnabled }: LoginStatus): Channel[] {
  const channels: Channel[] = [
    { type: 'email', address: email, shown: maskedEmail(email) },
    { type: 'phone', address: isTrue(isSMSEnabled) ? phoneNumber : '', shown: maskedPhone(phoneNumber) },
  ]
  return channels.filter(({ address }) => address.trim())
}

export const noChannelText = ({ isSMSEnabled }: LoginStatus) =>
  isTrue(isSMSEnabled) ? 'No Email ID/Mobile number registered for the user' : 'No Email id registered for this user'

const isTrue = (flag: string | boolean = '') => String(flag).toLowerCase() === 'true'

/** Keeps the first and last character of the name: m***a@demo.school. */
const maskedEmail = (email: string) => email.replace(/(?<=^.)(.*)(?=.@[^@]*$)/, hidden)

/** The first two of the first seven digits stay, and all that follow: 98*****501. */
const maskedPhone = (phone: string) => phone.replace(/(?<=^..)(.{1,5})/, hidden)

const hidden = (text: string) => '*'.repeat(text.length)
