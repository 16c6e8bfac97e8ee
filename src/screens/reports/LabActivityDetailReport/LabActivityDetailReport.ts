/*
 * Sets up the lab activity report through the shared work list.
 */
import { workListPage } from '../../../flows/studentList/workStudentList'

workListPage('LabActivityDetailReport', 'labActivity', 'report')
