export { BottomSheetEvent, type BottomSheetResult } from './bottom-sheet-event.ts';
export { BottomSheetService } from './bottom-sheet-service.ts';
export { SlBottomSheetComponent } from './sl-bottom-sheet-component.ts';
