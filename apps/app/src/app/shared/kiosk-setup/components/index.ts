export { KioskModeModalComponent } from './kiosk-mode-modal-component.ts';
