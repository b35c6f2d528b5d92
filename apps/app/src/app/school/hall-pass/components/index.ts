export { HallPassTimerComponent } from './hall-pass-timer-component.ts';
export { TypeIconFieldsComponent } from './type-icon-fields-component.ts';
