import type { PageAddress, PageName } from '../../pages'

export interface NavigationKeys {
  // Where the teacher is and came from
  /** Page that a step of the start-up or of a hand-off leads back to. */
  redirectTo: PageName
  /** "true" while a resource opens that came from a scanned code. */
  isFromScanned: string
  /** The asset that the last scanned code stands for. */
  scannedAssetId: string
  /** The class of that asset; not a section, despite the name. */
  qrCodeClassSectionId: string
  /** Page that opened the password page or the profile. */
  BackPage: PageName
  /** "true" when the password page is to help with a forgotten password. */
  isForgotPasswordClicked: string
  /** Page to return to from a detail, assign or report page. */
  previousPageName: PageName
  /** The last two distinct pages given to `PrviousPageToggler`. */
  PrevPage: PageName
  CurrPage: PageName
  /** Page to return to from a web module. */
  currentPage: PageAddress
  /** What the hand-off page opens; "nuxPage" is the external teacher web app. */
  FromPage: string
  /** "Ebook" when the web reports are to open on one book. */
  isFromPage: string

  // That book and its subject
  /** The book, as the books page has stored it. `AssetId` is previewed, and `assetid` assigned. */
  assetId: string
  subjectIdForReport: string
}
