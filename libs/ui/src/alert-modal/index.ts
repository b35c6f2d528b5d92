export {
  SystemAlertCloseEventType,
  SystemAlertCloseTimeout,
  type SystemAlertModalData,
  SystemAlertModalHangTime,
  type SystemAlertModalResult,
  SystemAlertModalType,
} from './system-alert-modal-data.ts';
export { SystemAlertModalService } from './system-alert-modal-service.ts';
