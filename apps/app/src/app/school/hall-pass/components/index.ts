export { HallPassTimerComponent } from './hall-pass-timer-component.ts';
