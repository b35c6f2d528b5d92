export { SlModalContainerDirective } from './sl-modal-container-directive.ts';
export { SlModal, type SlModalOptions, SlModalService } from './sl-modal-service.ts';
