export {
  MODAL_OVERLAY_DATA,
  ModalOverlayActionType,
  ModalOverlayBackdrop,
  ModalOverlayColor,
  type ModalOverlayConfig,
} from './modal-overlay-config.ts';
export { ModalOverlayRef, type ModalOverlayResult } from './modal-overlay-ref.ts';
export { ModalOverlayService } from './modal-overlay-service.ts';
export { SlOverlayPrimaryComponent } from './sl-overlay-primary-component.ts';
export {
  type OverlaySuccessData,
  SlOverlaySuccessComponent,
} from './sl-overlay-success-component.ts';
