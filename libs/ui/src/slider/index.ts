export { FormSliderComponent } from './form-slider-component.ts';
