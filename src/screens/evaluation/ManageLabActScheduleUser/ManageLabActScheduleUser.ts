/*
 * Sets up the shared work list page for evaluating lab activities.
 */
import { workListPage } from '../../../flows/studentList/workStudentList'

workListPage('ManageLabActScheduleUser', 'labActivity', 'evaluate')
