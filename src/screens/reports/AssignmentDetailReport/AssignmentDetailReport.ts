/*
 * Sets up the shared work list page for assignments, as a report.
 */
import { workListPage } from '../../../flows/studentList/workStudentList'

workListPage('AssignmentDetailReport', 'assignment', 'report')
