import { store } from '../../base/store/store'

export const LIVE_CLASS = 'TeachingConectResoursceSharing'

/** Whether the preview that shows was opened from a class. It then has no header, which would lead the teacher away while the class runs on. */
export const isPreviewInClass = () => store.get('previousPageName') === LIVE_CLASS
