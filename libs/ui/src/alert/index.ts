export { SystemAlertComponent, type SystemAlertType } from './system-alert-component.ts';
export {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from './system-alert-snack-bar-service.ts';
export type { SystemAlertSnackbarConfig } from './system-alert-snackbar-component.ts';
