/*
 * Reads the live class identity from the stored values, with nobody standing in while none is
 * stored; changes are merged over it, so omitted fields survive.
 */
import type { LiveClassIdentity } from '../../plugin/storedValues'
import { storedValue, storeValue } from '../storage/storedValues'

const nobody: LiveClassIdentity = {
  TeacherConnect_BusinessIdentifier: '',
  TeacherConnect_LessonPlanAssetId: '',
  TeacherConnect_ScheduleDetailId: '',
  clientId: '',
}

export const identity = () => storedValue('liveClass') ?? nobody

export const changeIdentity = (changes: Partial<LiveClassIdentity>) => storeValue('liveClass', { ...identity(), ...changes })
