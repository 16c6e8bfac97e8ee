export { default } from './activityPackage'
