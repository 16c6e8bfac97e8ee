import { store } from '../../base/store/store'

export const LIVE_CLASS = 'TeachingConectResoursceSharing'

/** Whether the shown preview was opened from a class. It then has no header, which would lead the teacher away from that class. */
export const isPreviewInClass = () => store.get('previousPageName') === LIVE_CLASS
