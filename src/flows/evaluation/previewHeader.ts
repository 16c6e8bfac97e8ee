import { store } from '../../base/store/store'
import type { Header } from '../../frame/header/headerOptions'

/** A preview has no header during a class, so that its menu cannot lead the teacher away. */
export const previewHeader = (): Header | undefined => (store.get('isInClassQuizOnProgress') === 'YES' ? undefined : {})
