/*
 * Sets up the shared work list page for evaluating assignments.
 */
import { workListPage } from '../../../flows/studentList/workStudentList'

workListPage('ManageAssignScheduleUser', 'assignment', 'evaluate')
