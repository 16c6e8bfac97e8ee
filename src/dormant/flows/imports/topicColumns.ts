import { encoded, withDefault } from '../../database/importRows'

/** The sources of the columns that every `topic` element fills. */
export const topicColumns = {
  TopicID: 'topicId',
  TopicTitle: encoded('topicName'),
  subjectid: 'planclasId',
  PlanClassId: 'planclasId',
  ParentId: withDefault('parentId', 0),
  orderId: withDefault('orderId', 0),
  orderString: 'orderString',
}
