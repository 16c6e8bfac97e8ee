import { store } from '../../base/store/store'
import { xml } from '../../base/wire/xml'

/** The attributes with which the requests for own and shared resources, lesson plans and tests begin. */
export const subjectAttributes = () =>
  xml`userId="${store.get('UserID')}" classId="${store.get('ClassId')}" planClassId="${store.get('planClassId')}" schoolCode="${store.get('Schoolcode')}"`
