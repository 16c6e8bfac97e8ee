import { createStatement } from '../../base/schema/schema'
import type { Migration } from './migration'

/** The older header stores its notifications, alerts and tasks. */
export const alterTableMigration70to71: Migration = {
  below: 71,
  changes: [
    createStatement('Alerts'),
    createStatement('TaskToDo'),
    'ALTER TABLE Notification ADD NType INTEGER',
    'ALTER TABLE Notification ADD Nheading TEXT',
    'ALTER TABLE Notification ADD Ndetails TEXT',
    'ALTER TABLE Notification ADD NRead INTEGER',
    'ALTER TABLE Notification ADD NDateTime TEXT',
  ],
}
