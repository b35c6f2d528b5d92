export { ScreenBrightnessService } from './screen-brightness-service.ts';
